/*
 * Checks the server's answers about SKUs for one kind of goods at a time. A `Goods` value holds
 * the product type, the extra keys, a test for their values and the message for a failed check,
 * and the guards combine it with the fields that both kinds share. The exported functions at the
 * end take such a value and return an object whose `read` passes the body through the matching
 * guard. A further kind with the same shared fields needs only another `Goods` value.
 */
import { isReportType } from '@/shared/reports/reportTypes.ts'
import {
  hasExactKeys,
  hasKeys,
  isBoundedText,
  isCount,
  isIsoTimestamp,
  isOneOf,
  isPlainObject,
  isPositiveCount,
  isPositiveIntegerText,
  type PlainObject,
} from '@/shared/values.ts'
import { checked, isItemList } from './checked.ts'

/** What one kind of SKU sells. */
interface Goods {
  /**
   * skuList uses it to pick the items of this kind, and isSku compares it once more.
   */
  productType: string
  /**
   * Joined to the shared keys in each guard, so a key that is missing here would make records that
   * carry it fail the exact key check in isMetadataResult.
   */
  keys: readonly string[]
  /**
   * Called last in a guard, when the keys and the shared fields have already passed.
   */
  isValid(record: PlainObject): boolean
  message: string
}

export const REPORT_CARDS: Goods = {
  productType: 'report_card_purchase',
  keys: ['reportCardType', 'reportCardQuantity'],
  isValid: record => isReportType(record.reportCardType) && isPositiveCount(record.reportCardQuantity),
  message: 'invalid admin report-card SKU response',
}

export const CREDIT_PACKS: Goods = {
  productType: 'credit_pack_purchase',
  keys: ['credits'],
  isValid: record => isPositiveCount(record.credits),
  message: 'invalid admin credit-pack SKU response',
}

const SKU_KEYS = [
  ...['id', 'productType', 'planId', 'providerProductId', 'rank', 'cycleMonths', 'title', 'priceAmount'],
  ...['currency', 'status', 'effectiveFrom', 'effectiveTo', 'createdAt', 'monthlyCredits'],
  ...['reportAllowance', 'reportAllowanceConfigStatus'],
]

/**
 * Fields without a choice for these goods are held to one value, such as a null planId and a
 * cycleMonths of 1, so a record with a real plan is refused. `maintenance` is the only optional
 * key: it may be absent, but if the key is there its value has to pass, even when it is null.
 */
const isSku =
  (goods: Goods) =>
  (value: unknown): value is PlainObject =>
    hasKeys(value, [...SKU_KEYS, ...goods.keys], ['maintenance']) &&
    isBoundedText(value.id, 64) &&
    value.productType === goods.productType &&
    value.planId === null &&
    value.providerProductId === null &&
    value.rank === 100 &&
    value.cycleMonths === 1 &&
    isBoundedText(value.title, 200) &&
    isPositiveIntegerText(value.priceAmount) &&
    value.currency === 'CNY' &&
    isOneOf(['active', 'superseded', 'disabled'], value.status) &&
    isIsoTimestamp(value.effectiveFrom) &&
    isIsoTimestamp(value.createdAt) &&
    (value.effectiveTo === null || isIsoTimestamp(value.effectiveTo)) &&
    value.monthlyCredits === '' &&
    value.reportAllowance === null &&
    value.reportAllowanceConfigStatus === 'not_applicable' &&
    (!('maintenance' in value) || isMaintenanceNote(value.maintenance)) &&
    goods.isValid(value)

const EDITABLE_FIELDS = ['title', 'credits', 'providerProductId', 'rank']

/**
 * The list of editable fields may be empty, but a single name outside EDITABLE_FIELDS fails the
 * note and with it the whole SKU.
 */
const isMaintenanceNote = (value: unknown) =>
  hasExactKeys(value, ['source', 'editableFields']) &&
  isOneOf(['admin', 'skill_catalog'], value.source) &&
  Array.isArray(value.editableFields) &&
  value.editableFields.every(name => isOneOf(EDITABLE_FIELDS, name))

const PRICE_KEYS = [
  ...['skuId', 'planId', 'sourcePlanCode', 'providerProductId', 'priceAmount', 'monthlyCredits', 'rank'],
  'cycleMonths',
]

/**
 * Price and rank follow the same rules as in isSku, but the id is called skuId here and neither
 * currency nor title is expected. The notice may be absent and is checked only if its key is
 * there.
 */
const isSetPriceResult =
  (goods: Goods) =>
  (value: unknown): value is PlainObject =>
    hasKeys(value, [...PRICE_KEYS, ...goods.keys], ['providerPriceSyncNotice']) &&
    isBoundedText(value.skuId, 64) &&
    value.planId === null &&
    value.sourcePlanCode === null &&
    value.providerProductId === null &&
    isPositiveIntegerText(value.priceAmount) &&
    value.monthlyCredits === '' &&
    value.rank === 100 &&
    value.cycleMonths === 1 &&
    (!('providerPriceSyncNotice' in value) || isPriceSyncNotice(value.providerPriceSyncNotice)) &&
    goods.isValid(value)

/**
 * The price here is decimal text with exactly two places, unlike the whole-number text of a SKU's
 * own priceAmount: "12.50" passes, "12.5" and "0.00" don't. As `blocking` has to be false, a
 * notice that claims to block is refused.
 */
const isPriceSyncNotice = (value: unknown) =>
  hasExactKeys(value, ['code', 'blocking', 'providerProductId', 'priceAmount', 'message']) &&
  value.code === 'WECHAT_XPAY_PROVIDER_PRICE_SYNC_REQUIRED' &&
  value.blocking === false &&
  isBoundedText(value.providerProductId, 120) &&
  typeof value.priceAmount === 'string' &&
  /^[0-9]+\.[0-9]{2}$/.test(value.priceAmount) &&
  value.priceAmount !== '0.00' &&
  isBoundedText(value.message, 500)

/**
 * Takes no optional keys, so a `maintenance` note or a price notice isn't part of this answer.
 */
const isMetadataResult =
  (goods: Goods) =>
  (value: unknown): value is PlainObject =>
    hasExactKeys(value, ['skuId', 'priceAmount', 'currency', 'title', ...goods.keys]) &&
    isBoundedText(value.skuId, 64) &&
    isPositiveIntegerText(value.priceAmount) &&
    value.currency === 'CNY' &&
    isBoundedText(value.title, 200) &&
    goods.isValid(value)

const isDeactivation = (value: unknown): value is { count: number } =>
  hasExactKeys(value, ['count']) && isCount(value.count)

/** The list also names what else is sold: only this kind is checked and kept. */
export const skuList = (goods: Goods) => ({
  read(body: unknown): PlainObject[] {
    const { items } = checked(isItemList, goods.message)(body)
    // Other kinds are filtered out before the strict check, which they would fail. An item of this
    // kind with a bad field stays in and reaches isSku, so it isn't silently dropped from the
    // list.
    const own = items.filter(item => isPlainObject(item) && item.productType === goods.productType)
    return own.map(checked(isSku(goods), goods.message))
  },
})

export const setPriceResult = (goods: Goods) => ({ read: checked(isSetPriceResult(goods), goods.message) })
export const metadataResult = (goods: Goods) => ({ read: checked(isMetadataResult(goods), goods.message) })
/**
 * The answer is the same for both kinds; `goods` only supplies the message.
 */
export const deactivation = (goods: Goods) => ({ read: checked(isDeactivation, goods.message) })
