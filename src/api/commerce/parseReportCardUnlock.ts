/*
 * Reads the answer to spending a card on a report. The outcome field picks the branch, and each
 * branch demands the field that its result carries: a ledger id for unlocked reports, a known
 * reason for rejected ones.
 */
import { isText } from '@/shared/isText.ts'
import { isOneOf, isPlainObject } from '@/shared/values.ts'
import { ReportCardPurchaseContractError } from './ReportCardPurchaseContractError.ts'

const REJECT_REASONS = ['no_card', 'inventory_unavailable', 'not_owner', 'wrong_report_type'] as const
export type UnlockRejectReason = (typeof REJECT_REASONS)[number]

/**
 * 'unlocking' carries no ledger id, even if the server sent one.
 */
export type ReportCardUnlockOutcome =
  | { outcome: 'unlocking' }
  | { outcome: 'unlocked' | 'already_unlocked'; ledgerId: string }
  | { outcome: 'rejected'; reason: UnlockRejectReason }

/** Throws on anything unknown: a card may have been spent. */
export function parseReportCardUnlock(body: unknown): ReportCardUnlockOutcome {
  if (!isPlainObject(body)) {
    throw new ReportCardPurchaseContractError('report card unlock returned a non-object')
  }
  const { outcome, ledgerId, reason } = body
  switch (outcome) {
    case 'unlocking':
      return { outcome }
    // A repeated unlock takes the same path as a first one, and needs a ledger id too.
    case 'unlocked':
    case 'already_unlocked':
      if (isText(ledgerId)) return { outcome, ledgerId }
      throw new ReportCardPurchaseContractError('report card unlock omitted ledgerId')
    case 'rejected':
      // An unknown reason throws and isn't passed on as a plain rejection.
      if (isOneOf(REJECT_REASONS, reason)) return { outcome, reason }
      throw new ReportCardPurchaseContractError('report card unlock returned an unknown reject reason')
    default:
      throw new ReportCardPurchaseContractError('report card unlock returned an unknown outcome')
  }
}
