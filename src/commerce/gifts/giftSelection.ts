// For the mini-program, where gifts are made. Here only `GiftConfirmPage` calls `requestGiftSelectionReset`.
import type { GiftItem } from '@/api/commerce/parseReportCardGift.ts'
import type {
  ReportCardGroup,
  ReportCardInventory,
  ReportCardStock,
} from '@/api/commerce/parseReportCardInventory.ts'
import { isReportType, REPORT_TYPES, type ReportType } from '@/shared/reports/reportTypes.ts'
import { isPositiveCount } from '@/shared/values.ts'

export const GIFT_MAX_PER_TYPE = 99

/** Only cards that were bought, and never expire, can be given away. */
export const isGiftableGroup = ({ source, expiresAt, remainingQuantity }: ReportCardGroup) =>
  (source === 'purchase' || source === 'purchase_restore') && expiresAt === null && remainingQuantity > 0

export const hasGiftableGroup = ({ groups }: ReportCardStock) => groups.some(isGiftableGroup)

export const giftableQuantity = ({ groups }: ReportCardStock) =>
  groups.filter(isGiftableGroup).reduce((sum, { remainingQuantity }) => sum + remainingQuantity, 0)

export function giftableTypes(inventory: ReportCardInventory | null): GiftItem[] {
  if (inventory?.kind !== 'ready') return []
  return inventory.types
    .filter(hasGiftableGroup)
    .map(stock => ({ reportType: stock.reportType, quantity: giftableQuantity(stock) }))
}

/** One entry for each type, also for those that have nothing to give. */
export function giftableQuantitiesByType(inventory: ReportCardInventory | null): GiftItem[] {
  const giftable = giftableTypes(inventory)
  return REPORT_TYPES.map(
    reportType => giftable.find(item => item.reportType === reportType) ?? { reportType, quantity: 0 },
  )
}

const wholeOf = (value: number) => (Number.isFinite(value) ? Math.trunc(value) : 0)

export function stepGiftQuantity(current: number, delta: number, available: number): number {
  const cap = Math.min(Math.max(wholeOf(available), 0), GIFT_MAX_PER_TYPE)
  return Math.min(Math.max(wholeOf(current) + delta, 0), cap)
}

export function buildGiftSelection(
  chosen: Readonly<Partial<Record<ReportType, number>>>,
  entries: readonly Pick<GiftItem, 'reportType'>[],
): GiftItem[] {
  const types = new Set(entries.map(({ reportType }) => reportType))
  return [...types]
    .map(reportType => ({ reportType, quantity: chosen[reportType] ?? 0 }))
    .filter(({ quantity }) => quantity >= 1)
}

export const giftSelectionTotal = (selection: readonly GiftItem[]) =>
  selection.reduce((sum, { quantity }) => sum + quantity, 0)

/** For an address: "bazi:2,liuyao:1". */
export const formatGiftSelection = (selection: readonly GiftItem[]) =>
  selection.map(({ reportType, quantity }) => `${reportType}:${quantity}`).join(',')

/** Leaves out what can't be read; the first mention of a type counts. */
export function parseGiftSelection(text: string): GiftItem[] {
  const selection = new Map<ReportType, GiftItem>()
  for (const pair of text.split(',')) {
    const [reportType, count] = pair.split(':')
    const quantity = Number(count)
    if (!isReportType(reportType) || selection.has(reportType)) continue
    if (isPositiveCount(quantity) && quantity <= GIFT_MAX_PER_TYPE) {
      selection.set(reportType, { reportType, quantity })
    }
  }
  return [...selection.values()]
}

let isResetWanted = false

/** The chosen cards are on their way: the next look at the choice begins with nothing. */
export function requestGiftSelectionReset() {
  isResetWanted = true
}

export function consumeGiftSelectionReset(): boolean {
  const isWanted = isResetWanted
  isResetWanted = false
  return isWanted
}
