/*
 * Turns the inventory into what the card pages show. inventoryRows gives one row per listed type,
 * with stock or without, while the totals count whatever the stock holds. inventoryGroupRows
 * splits a single type by expiry and source. Both use the same day labels and the same text for
 * cards that never expire, and neither changes its input.
 */
import { ALLOWANCE_REPORT_TYPES } from '@/api/commerce/parseReportAllowance.ts'
import type {
  ReportCardGroup,
  ReportCardSource,
  ReportCardStock,
} from '@/api/commerce/parseReportCardInventory.ts'
import { monthDayLabel, parseTime } from '@/shared/dateTexts.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'

/** The kinds of cards that have a row and can be bought; those for face and palm only count. */
export const INVENTORY_LIST_TYPES = ALLOWANCE_REPORT_TYPES

export interface InventoryRow {
  reportType: ReportType
  name: string
  quantity: number
  expiryText: string | null
  empty: boolean
  /** Cards that show behind the first. */
  layers: 0 | 1 | 2
}

/**
 * Also serves inventoryGroupRows as the mark by which it finds rows that can be joined, so both
 * places must use this constant.
 */
const FOREVER = '长期有效'

export const findInventoryEntry = (types: readonly ReportCardStock[], reportType: ReportType) =>
  types.find(stock => stock.reportType === reportType) ?? null

export const totalCardCount = (types: readonly ReportCardStock[]) =>
  types.reduce((sum, { remainingQuantity }) => sum + remainingQuantity, 0)

export const cardTypeCount = (types: readonly ReportCardStock[]) =>
  types.filter(({ remainingQuantity }) => remainingQuantity > 0).length

export function inventoryRows(types: readonly ReportCardStock[]): InventoryRow[] {
  return INVENTORY_LIST_TYPES.map(reportType => {
    const stock = findInventoryEntry(types, reportType)
    const quantity = stock?.remainingQuantity ?? 0
    // A type without an entry gets quantity 0 and a null text, like one whose cards are spent. One
    // card has nothing behind it, 2 to 4 show one layer, and 5 or more show two.
    return {
      reportType,
      name: REPORT_CARD_NAMES[reportType],
      quantity,
      expiryText: stock && expiryText(stock),
      empty: quantity === 0,
      layers: quantity >= 5 ? 2 : quantity >= 2 ? 1 : 0,
    }
  })
}

const dayLabelOf = (isoTime: string) => {
  const time = parseTime(isoTime)
  return time && monthDayLabel(time)
}

/**
 * Gives null for no cards and also where the time can't be read, so the row then shows no expiry
 * line.
 */
function expiryText({ remainingQuantity, earliestExpiresAt, groups }: ReportCardStock): string | null {
  if (remainingQuantity === 0) return null
  if (earliestExpiresAt === null) return FOREVER
  const day = dayLabelOf(earliestExpiresAt)
  // Groups without an expiry add null to the set. One dated and one undated group make a size of
  // 2, and the text says "最早", since the date doesn't hold for both.
  const isSharedByAll = new Set(groups.map(({ expiresAt }) => expiresAt)).size === 1
  return day && (isSharedByAll ? `${day}到期` : `最早 ${day}到期`)
}

/**
 * Two sources share the label "购买". Since rows are joined by label, bought and restored cards
 * without an expiry end up in one row.
 */
const CARD_SOURCE_LABELS: Readonly<Record<ReportCardSource, string>> = {
  signup: '注册赠送',
  subscription: '会员赠送',
  purchase: '购买',
  purchase_restore: '购买',
  gift: '好友赠送',
  adjustment: '平台赠送',
}

export interface InventoryGroupRow {
  primaryText: string
  sourceText: string
  quantity: number
  nextInLine: boolean
}

/** The cards of one type, in the order in which they are spent. */
export function inventoryGroupRows(groups: readonly ReportCardGroup[]): InventoryGroupRow[] {
  const rows: InventoryGroupRow[] = []
  // The order of the groups is kept, not made here: the caller has to pass them in the order of
  // spending, or the mark below lands on the wrong row.
  for (const { source, expiresAt, remainingQuantity } of groups) {
    const sourceText = CARD_SOURCE_LABELS[source]
    // Cards from the same place that never expire are all alike, however often some were added.
    const alike =
      expiresAt === null && rows.find(row => row.primaryText === FOREVER && row.sourceText === sourceText)
    if (alike) {
      // Adds to a row already in the list, which keeps the place of its first group. The row was
      // made in this function, so the caller's groups stay as they are.
      alike.quantity += remainingQuantity
      continue
    }
    const day = expiresAt && dayLabelOf(expiresAt)
    // A date that can't be read still gets a row with its quantity, and isn't mistaken for cards
    // that never expire.
    const primaryText = expiresAt === null ? FOREVER : day ? `${day}到期` : '到期日不详'
    rows.push({ primaryText, sourceText, quantity: remainingQuantity, nextInLine: false })
  }
  const [first] = rows
  // The mark needs a second row to set the first apart from, and at least one expiry among the
  // groups. An expiring card before a bought one is marked; either of them alone isn't.
  if (first && rows.length > 1) first.nextInLine = groups.some(({ expiresAt }) => expiresAt !== null)
  return rows
}
