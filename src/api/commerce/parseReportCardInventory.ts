/*
 * Checks a stock of cards from the inside out: groups first, then the totals of a type against its
 * groups, then the set of types. Each inner parser returns null for a fault, and the level above
 * compares lengths to notice what was lost, so a single bad group makes the whole inventory
 * invalid_payload. Nothing is repaired or left out silently.
 */
import { hasEachReportTypeOnce, isReportType, type ReportType } from '@/shared/reports/reportTypes.ts'
import { isCount, isIsoTime, isOneOf, isPlainObject, isPositiveCount, isTimeOrNull } from '@/shared/values.ts'

const CARD_SOURCES = ['signup', 'subscription', 'purchase', 'purchase_restore', 'adjustment', 'gift'] as const
export type ReportCardSource = (typeof CARD_SOURCES)[number]

export interface ReportCardGroup {
  source: ReportCardSource
  /** Null: these cards never expire. */
  expiresAt: string | null
  remainingQuantity: number
  /** The next unlock takes one of these. */
  nextInLine: boolean
}

export interface ReportCardStock {
  reportType: ReportType
  remainingQuantity: number
  earliestExpiresAt: string | null
  /** In the order in which they are spent. */
  groups: ReportCardGroup[]
}

export type ReportCardInventory =
  | {
      kind: 'ready'
      readAt: string
      /** One entry for each type. */
      types: ReportCardStock[]
    }
  | { kind: 'unavailable'; reason: 'inventory_unavailable' | 'invalid_payload' }

/**
 * The same object is returned for each failure, so callers must not change it.
 */
const invalid = { kind: 'unavailable', reason: 'invalid_payload' } as const

/** Never throws: an inventory whose sums don't add up reads as unavailable. */
export function parseReportCardInventory(body: unknown): ReportCardInventory {
  if (!isPlainObject(body)) return invalid
  const { kind, reason, readAt, types } = body
  // An unavailable answer with any other reason falls through to the next line and reads as
  // invalid_payload.
  if (kind === 'unavailable' && reason === 'inventory_unavailable') return { kind, reason }
  if (kind !== 'ready' || !isIsoTime(readAt) || !Array.isArray(types)) return invalid

  const stocks = types.flatMap(entry => parseStock(entry) ?? [])
  // Broken entries have vanished from stocks by now, so the lengths tell: of 5 entries with one
  // broken, 4 are left and the answer is invalid.
  const isComplete =
    stocks.length === types.length && hasEachReportTypeOnce(stocks.map(stock => stock.reportType))
  return isComplete ? { kind, readAt, types: stocks } : invalid
}

function parseStock(value: unknown): ReportCardStock | null {
  if (!isPlainObject(value)) return null
  const { reportType, remainingQuantity, earliestExpiresAt } = value
  const groups = parseInventoryGroups(value.groups)
  // The groups must be known to be valid before they are summed. Groups of 2 and 3 cards need a
  // remainingQuantity of 5; no groups at all need 0 and a null expiry. The expiry is compared as
  // text, so it must be written just as in the group that earliestExpiry picks.
  if (
    !groups ||
    !isReportType(reportType) ||
    !isCount(remainingQuantity) ||
    remainingQuantity !== groups.reduce((sum, group) => sum + group.remainingQuantity, 0) ||
    !isTimeOrNull(earliestExpiresAt) ||
    earliestExpiresAt !== earliestExpiry(groups)
  ) {
    return null
  }
  return { reportType, remainingQuantity, earliestExpiresAt, groups }
}

function parseInventoryGroups(value: unknown): ReportCardGroup[] | null {
  if (!Array.isArray(value)) return null
  // The position decides which group is next in line, so the index goes along to parseGroup.
  const groups = value.flatMap((group, index) => parseGroup(group, index === 0) ?? [])
  return groups.length === value.length ? groups : null
}

function parseGroup(value: unknown, isFirst: boolean): ReportCardGroup | null {
  if (!isPlainObject(value)) return null
  const { source, expiresAt, remainingQuantity, nextInLine } = value
  // nextInLine must be true on the first group and false on the others; a missing flag fails on
  // any of them. A group of 0 cards is refused as well.
  return isOneOf(CARD_SOURCES, source) &&
    isTimeOrNull(expiresAt) &&
    isPositiveCount(remainingQuantity) &&
    nextInLine === isFirst
    ? { source, expiresAt, remainingQuantity, nextInLine: isFirst }
    : null
}

/** By time, not by text: two groups may write the same moment differently. The first of them counts. */
function earliestExpiry(groups: readonly ReportCardGroup[]): string | null {
  // Groups that never expire are passed over, and the result is null if there are no others. The
  // strict "<" keeps the earlier group in the list when two expire at the same moment.
  return groups.reduce<string | null>(
    (earliest, { expiresAt }) =>
      expiresAt !== null && (earliest === null || Date.parse(expiresAt) < Date.parse(earliest))
        ? expiresAt
        : earliest,
    null,
  )
}
