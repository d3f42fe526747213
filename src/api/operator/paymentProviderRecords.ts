/*
 * Checks answers about payment providers, the readiness of wechat_xpay and its catalog items field
 * by field, and offers each check as an object with a `read` function. The guards describe one
 * record each, and `listIn` lifts such a guard to a capped list under a named field of the body.
 * Guards are handed to `checked` with one shared message, while `catalogItemChange` runs its own
 * test and throws with that same message. No defaults are filled in here.
 */
import { parseUrl } from '@/shared/parseUrl.ts'
import { isSupportedCurrency } from '@/shared/payments/MinorAmount.ts'
import {
  hasExactKeys,
  isBoundedText,
  isCount,
  isIsoTimestamp,
  isOneOf,
  isPlainObject,
  isPositiveCount,
  type PlainObject,
} from '@/shared/values.ts'
import { checked } from './checked.ts'
import { recordOf } from './endpoint.ts'

const INVALID = 'invalid payment provider response'

const isTextOrNull = (value: unknown, max: number) => value === null || isBoundedText(value, max)
const areBooleans = (values: unknown[]) => values.every(value => typeof value === 'boolean')

const PROVIDER_KEYS = [
  ...['provider', 'displayName', 'status', 'apiEndpoint', 'webhookUrl', 'supportedCurrencies', 'updatedAt'],
]

function isProvider(value: unknown): value is PlainObject {
  // Decided before hasExactKeys has run, so it needs its own object test: reading `provider` from
  // null would throw. For wechat_xpay two further keys join the seven shared ones, and the last
  // condition below checks their values.
  const isXpay = isPlainObject(value) && value.provider === 'wechat_xpay'
  return (
    hasExactKeys(value, [...PROVIDER_KEYS, ...(isXpay ? ['offerId', 'catalogItemUrl'] : [])]) &&
    isOneOf(['stripe', 'wechat', 'wechat_xpay'], value.provider) &&
    isOneOf(['disabled', 'active', 'sandbox'], value.status) &&
    isBoundedText(value.displayName, 60) &&
    isBoundedText(value.apiEndpoint, 200) &&
    isOneOf(['http:', 'https:'], parseUrl(value.apiEndpoint)?.protocol) &&
    isBoundedText(value.webhookUrl, 200) &&
    isIsoTimestamp(value.updatedAt) &&
    isCurrencyList(value.supportedCurrencies) &&
    (!isXpay || (isTextOrNull(value.offerId, 160) && isPictureUrlOrNull(value.catalogItemUrl)))
  )
}

/** In ascending order, which leaves no room for a repeat. */
const isCurrencyList = (value: unknown) =>
  Array.isArray(value) &&
  value.every((code, index) => isSupportedCurrency(code) && (index === 0 || value[index - 1] < code))

function isPictureUrlOrNull(value: unknown) {
  if (value === null) return true
  // Text that is too long becomes null here, and the protocol comparison below then fails without
  // throwing.
  const url = isBoundedText(value, 500) ? parseUrl(value) : null
  // The ending is tested on the pathname alone and in either case: /a.JPG passes whatever query
  // follows, while /a?f=b.png fails because its pathname is only /a.
  return url?.protocol === 'https:' && !url.username && !url.password && /\.(png|jpe?g)$/i.test(url.pathname)
}

/**
 * Used for both the expected keys and the boolean test in isReadiness, so a flag added here is
 * covered by both.
 */
const READINESS_FLAGS = [
  ...['livemode', 'configReady', 'ingressReady', 'identityReady', 'purchaseReady', 'recurringReady'],
  'refundReady',
]

const isReadiness = (value: unknown): value is PlainObject =>
  hasExactKeys(value, ['provider', 'providerAccountKey', 'reasonCodes', 'catalog', ...READINESS_FLAGS]) &&
  value.provider === 'wechat_xpay' &&
  value.providerAccountKey === 'primary' &&
  areBooleans(READINESS_FLAGS.map(name => value[name])) &&
  Array.isArray(value.reasonCodes) &&
  value.reasonCodes.every(code => isBoundedText(code, 100)) &&
  hasExactKeys(value.catalog, [
    'expectedOrgSkuCount',
    'activeOrgSkuCount',
    'strayRechargeCount',
    'complete',
  ]) &&
  isCount(value.catalog.expectedOrgSkuCount) &&
  isCount(value.catalog.activeOrgSkuCount) &&
  isCount(value.catalog.strayRechargeCount) &&
  areBooleans([value.catalog.complete])

const CATALOG_ITEM_KEYS = [
  ...['orgSkuId', 'subjectKey', 'status', 'providerProductId', 'providerSellableId', 'unitListPriceMinor'],
  ...['bindingLocked', 'lastErrorCode', 'verifiedAt', 'updatedAt', 'livemode'],
]

/**
 * The status is only bounded in length, so one that is new to this code still passes.
 */
const isCatalogItem = (value: unknown): value is PlainObject =>
  hasExactKeys(value, CATALOG_ITEM_KEYS) &&
  isBoundedText(value.orgSkuId, 26) &&
  isBoundedText(value.subjectKey, 120) &&
  isBoundedText(value.status, 20) &&
  isTextOrNull(value.providerProductId, 120) &&
  isTextOrNull(value.providerSellableId, 120) &&
  (value.unitListPriceMinor === null || isPositiveCount(value.unitListPriceMinor)) &&
  isTextOrNull(value.lastErrorCode, 80) &&
  (value.verifiedAt === null || isIsoTimestamp(value.verifiedAt)) &&
  isIsoTimestamp(value.updatedAt) &&
  areBooleans([value.bindingLocked, value.livemode])

const listIn = (name: string, max: number, isEntry: (value: unknown) => value is PlainObject) => ({
  read(body: unknown) {
    // An empty list passes. A body without the named field fails, since undefined is no array.
    const isList = (value: unknown): value is PlainObject[] =>
      Array.isArray(value) && value.length <= max && value.every(isEntry)
    return checked(isList, INVALID)(recordOf(body)[name])
  },
})

export const paymentProvider = { read: checked(isProvider, INVALID) }
/**
 * The cap equals the number of provider names that isProvider admits, so a fourth name there needs
 * a higher cap here.
 */
export const paymentProviders = listIn('providers', 3, isProvider)
export const xpayReadiness = { read: checked(isReadiness, INVALID) }
export const catalogItems = listIn('items', 500, isCatalogItem)

/** How a change to one catalog item went, and the item as it is now. */
export const catalogItemChange = (...outcomes: string[]) => ({
  read(body: unknown) {
    const { outcome, item } = recordOf(body)
    // Null is accepted for the item but an absent one isn't: undefined has to pass isCatalogItem
    // and can't.
    const isValid = isOneOf(outcomes, outcome) && (item === null || isCatalogItem(item))
    if (!isValid) throw new TypeError(INVALID)
    return { outcome, item }
  },
})
