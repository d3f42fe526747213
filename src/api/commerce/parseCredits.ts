/*
 * Reads the credit summary, pages of the ledger and the renewal reminder, bending where a field is
 * odd instead of refusing the answer. The parsers narrow nested parts with asPlainObject, copy
 * texts by name with textFields and send amounts of credits through creditsOf. Only
 * parseCreditsSummary throws by itself, and only for a body that is no object.
 */
import { numberOf, optionalText, recordsOf, textFields } from '@/shared/looseFields.ts'
import { toDigitString } from '@/shared/money.ts'
import { asPlainObject, isNonBlankString, isPlainObject, type PlainObject } from '@/shared/values.ts'

/** All amounts of credits are digits. */
export interface CreditsSummary {
  memberTier?: string
  /**
   * Holds no amounts when the server sent no subscription object, which differs from a
   * subscription with "0" credits.
   */
  subscription?: {
    planName?: string
    totalCredits: string
    usedCredits: string
    periodEnd: string
  } | null
  nonSubscription?: {
    totalCredits: string
    byType?: {
      freeSubsidy?: { credits: string; expiries?: { expiresAt: string }[] }
      recharge?: { credits: string }
      referral?: { credits: string }
    }
  } | null
}

/** Credits that came in. */
export interface GrantLedgerEntry {
  id: string
  source: string
  credits: string
  createdAt: string
  expiresAt?: string | null
  amountPaidCents?: number | null
}

/** Payments for a membership. */
export interface SubscriptionLogEntry {
  id: string
  kind: string
  planName?: string | null
  createdAt: string
  amountPaidCents?: number
  currency: string
}

/**
 * Ties each ledger line to its kind of entry, so that the item type of a page follows from the
 * line named by the caller.
 */
export interface CreditLedgerEntries {
  grant: GrantLedgerEntry
  subscription: SubscriptionLogEntry
}
export type CreditLedgerLine = keyof CreditLedgerEntries

export interface CreditLedgerPage<Line extends CreditLedgerLine = CreditLedgerLine> {
  items: CreditLedgerEntries[Line][]
  nextCursor?: string | null
}

/** The membership renews soon, or didn't. */
export interface RenewalReminder {
  kind: string
  periodEnd: string
  amountCents?: number
  currency: string
}

// What an account has is only told here, and nothing is sold by it: one odd field closes no page.

/** Throws where there is no answer at all: nobody's credits are gone. */
export function parseCreditsSummary(body: unknown): CreditsSummary {
  if (!isPlainObject(body)) throw new TypeError('The credits are no object')
  const subscription = asPlainObject(body.subscription)
  const nonSubscription = asPlainObject(body.nonSubscription)
  // The fallback lets a missing byType read as three missing parts, so all three still appear in
  // the result with "0" credits.
  const { freeSubsidy, recharge, referral } = asPlainObject(nonSubscription?.byType) ?? {}
  return {
    memberTier: optionalText(body.memberTier),
    subscription: subscription && {
      ...textFields(subscription, ['planName', 'periodEnd']),
      totalCredits: creditsOf(subscription.totalCredits),
      usedCredits: creditsOf(subscription.usedCredits),
    },
    nonSubscription: nonSubscription && {
      totalCredits: creditsOf(nonSubscription.totalCredits),
      byType: {
        freeSubsidy: {
          credits: creditsIn(freeSubsidy),
          expiries: recordsOf(asPlainObject(freeSubsidy)?.expiries).map(one =>
            textFields(one, ['expiresAt']),
          ),
        },
        recharge: { credits: creditsIn(recharge) },
        referral: { credits: creditsIn(referral) },
      },
    },
  }
}

/** Numbers count, but of text only plain digits: "-300" is no 300, nor "1500.5" 15,005. */
const creditsOf = (value: unknown) =>
  typeof value === 'string' && !/^[0-9]+$/.test(value) ? '0' : toDigitString(value)

/**
 * A missing part has undefined credits, which creditsOf passes on to toDigitString and which come
 * out as "0".
 */
const creditsIn = (part: unknown) => creditsOf(asPlainObject(part)?.credits)

/**
 * Line exists for the compiler only: nothing in the body is compared with it, so the caller must
 * name the line it really asked for. A body that is no object doesn't throw but reads as one
 * without items and cursor.
 */
export function parseCreditLedgerPage<Line extends CreditLedgerLine>(body: unknown): CreditLedgerPage<Line> {
  const { items, nextCursor } = asPlainObject(body) ?? {}
  return {
    items: recordsOf(items).map(parseEntry) as unknown[] as CreditLedgerEntries[Line][],
    nextCursor: optionalText(nextCursor),
  }
}

/**
 * Serves both ledger lines by asking for the fields of either, such as source for grants and kind
 * for payments. The result therefore matches neither entry type exactly, hence the cast in
 * parseCreditLedgerPage. Payments get a credits field too, which their type doesn't show.
 */
const parseEntry = (entry: PlainObject) => ({
  ...textFields(entry, ['id', 'source', 'kind', 'planName', 'createdAt', 'expiresAt', 'currency']),
  credits: creditsOf(entry.credits),
  amountPaidCents: numberOf(entry.amountPaidCents),
})

/** Without its kind nobody knows what there is to remind of. */
export function parseRenewalReminder(body: unknown): { reminder: RenewalReminder | null } {
  // A body that is no object and one without a reminder both end up without a kind, so they give
  // the same null as a blank kind does.
  const reminder = asPlainObject(asPlainObject(body)?.reminder)
  if (!isNonBlankString(reminder?.kind)) return { reminder: null }
  return {
    reminder: {
      ...textFields(reminder, ['kind', 'periodEnd', 'currency']),
      amountCents: numberOf(reminder.amountCents),
    },
  }
}
