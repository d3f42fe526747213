/*
 * Turns a balance response into either a checked balance or a reason why there is none.
 * parseReportCardBalance settles the kind, the type and the schema version first and only then
 * reads the cards, through one parser for the period and one for purchased cards. Those return
 * undefined for anything malformed, which becomes invalid_payload. Accepted parts are copied field
 * by field, so unknown keys are dropped.
 */
import { isText } from '@/shared/isText.ts'
import { hasEachReportTypeOnce, isReportType, type ReportType } from '@/shared/reports/reportTypes.ts'
import { isBoundedText, isCount, isIsoTime, isOneOf, isPlainObject } from '@/shared/values.ts'

export const REPORT_CARD_BALANCE_SCHEMA = 'report_card_balance.v1'
const TYPE = 'report_card_balance'
const UNAVAILABLE_REASONS = [
  'inventory_unavailable',
  'unsupported_schema_version',
  'invalid_payload',
] as const

/**
 * The parser holds remaining and consumed each to at most granted: with 5 granted, 6 remaining is
 * refused.
 */
export interface PeriodCards {
  reportCardType: ReportType
  granted: number
  remaining: number
  consumed: number
}

/** The cards that came with the membership, for the current period only. */
export interface ReportCardPeriod {
  batchId: string
  validFrom: string
  expiresAt: string
  /** One entry for each type. */
  items: PeriodCards[]
}

export interface PurchasedCards {
  reportCardType: ReportType
  remaining: number
}

export type ReportCardBalance =
  | {
      kind: 'ready'
      balance: {
        type: typeof TYPE
        schemaVersion: typeof REPORT_CARD_BALANCE_SCHEMA
        currentPeriod: ReportCardPeriod | null
        purchased: PurchasedCards[]
      }
    }
  | { kind: 'unavailable'; reason: (typeof UNAVAILABLE_REASONS)[number] }

/**
 * One object shared by all failures, so callers must not change it.
 */
const invalid = { kind: 'unavailable', reason: 'invalid_payload' } as const

/** Never throws: a balance that can't be trusted reads as unavailable. */
export function parseReportCardBalance(body: unknown): ReportCardBalance {
  if (!isPlainObject(body)) return invalid
  if (body.kind === 'unavailable') {
    // The server's own reason is passed on only if it is a known one; any other reads as
    // invalid_payload.
    return isOneOf(UNAVAILABLE_REASONS, body.reason) ? { kind: 'unavailable', reason: body.reason } : invalid
  }
  const { balance } = body
  if (body.kind !== 'ready' || !isPlainObject(balance) || balance.type !== TYPE) return invalid
  const { schemaVersion } = balance
  // Has to come before the cards are read: another version may shape them differently and should
  // read as unsupported, not as broken. A version that is missing or no text is invalid.
  if (schemaVersion !== REPORT_CARD_BALANCE_SCHEMA) {
    return isText(schemaVersion) ? { kind: 'unavailable', reason: 'unsupported_schema_version' } : invalid
  }
  // Null and undefined differ here: null means that there is no current period, undefined that the
  // period is broken. A missing currentPeriod key goes to the parser too and makes the balance
  // invalid.
  const currentPeriod = balance.currentPeriod === null ? null : parseBalancePeriod(balance.currentPeriod)
  const purchased = parsePurchasedBalances(balance.purchased)
  if (currentPeriod === undefined || !purchased) return invalid
  return { kind: 'ready', balance: { type: TYPE, schemaVersion, currentPeriod, purchased } }
}

function parseBalancePeriod(value: unknown): ReportCardPeriod | undefined {
  if (!isPlainObject(value)) return undefined
  const { batchId, validFrom, expiresAt, items } = value
  // The order matters: both times are checked before they are compared, and each item before its
  // type is taken out. A period that ends the moment it starts is refused.
  if (
    !isBoundedText(batchId, 120) ||
    !isIsoTime(validFrom) ||
    !isIsoTime(expiresAt) ||
    Date.parse(validFrom) >= Date.parse(expiresAt) ||
    !Array.isArray(items) ||
    !items.every(isPeriodCards) ||
    !hasEachReportTypeOnce(items.map(({ reportCardType }) => reportCardType))
  ) {
    return undefined
  }
  return {
    batchId,
    validFrom,
    expiresAt,
    items: items.map(({ reportCardType, granted, remaining, consumed }) => ({
      reportCardType,
      granted,
      remaining,
      consumed,
    })),
  }
}

function isPeriodCards(value: unknown): value is PeriodCards {
  if (!isPlainObject(value)) return false
  const { reportCardType, granted, remaining, consumed } = value
  return (
    isReportType(reportCardType) &&
    isCount(granted) &&
    isCount(remaining) &&
    isCount(consumed) &&
    remaining <= granted &&
    consumed <= granted
  )
}

/**
 * Unlike the items of a period, this list may leave types out and may be empty. A type listed
 * twice spoils it: 3 entries with 2 different types give a set of 2, and 2 is not 3.
 */
function parsePurchasedBalances(value: unknown): PurchasedCards[] | undefined {
  if (!Array.isArray(value) || !value.every(isPurchasedCards)) return undefined
  const cards = value.map(({ reportCardType, remaining }) => ({ reportCardType, remaining }))
  const types = new Set(cards.map(({ reportCardType }) => reportCardType))
  return types.size === cards.length ? cards : undefined
}

function isPurchasedCards(value: unknown): value is PurchasedCards {
  return isPlainObject(value) && isReportType(value.reportCardType) && isCount(value.remaining)
}
