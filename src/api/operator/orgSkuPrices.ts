/*
 * Checks the answers about SKU prices and pricing domains before they reach a caller. A record is
 * handed on unchanged or a TypeError is thrown, with one message for prices and another for
 * domains. Lists are checked in two steps, first the envelope and then each item.
 */
import { isSupportedCurrency } from '@/shared/payments/MinorAmount.ts'
import {
  hasExactKeys,
  isBoundedText,
  isIsoTimestamp,
  isOneOf,
  isPlainObject,
  isPositiveCount,
  isPositiveIntegerText,
  type PlainObject,
} from '@/shared/values.ts'
import { checked, isItemList } from './checked.ts'

const INVALID_PRICE = 'invalid admin org SKU price response'

/**
 * The keys must match exactly, so a field that the server adds makes this fail until it is listed
 * here.
 */
const readPrice = checked(
  (value): value is PlainObject =>
    hasExactKeys(value, ['id', 'currency', 'priceAmount', 'enabled', 'version']) &&
    isBoundedText(value.id, 26) &&
    isSupportedCurrency(value.currency) &&
    isPositiveIntegerText(value.priceAmount) &&
    typeof value.enabled === 'boolean' &&
    isPositiveCount(value.version),
  INVALID_PRICE,
)

export const orgSkuPrice = { read: readPrice }
export const orgSkuPriceList = {
  // One bad item makes the whole list fail; none is skipped. An empty list is fine.
  read: (body: unknown) => checked(isItemList, INVALID_PRICE)(body).items.map(readPrice),
}

const INVALID_DOMAIN = 'invalid org sku pricing domain response'

const readDomain = checked(
  (value): value is PlainObject =>
    hasExactKeys(value, ['id', 'hostname', 'currency', 'enabled', 'version', 'updatedAt']) &&
    isBoundedText(value.id, 26) &&
    isBoundedText(value.hostname, 253) &&
    isSupportedCurrency(value.currency) &&
    typeof value.enabled === 'boolean' &&
    isPositiveCount(value.version) &&
    isIsoTimestamp(value.updatedAt),
  INVALID_DOMAIN,
)

/** Which prices the server itself uses at this address; only a known address has a currency. */
function isRuntime(value: unknown): value is PlainObject {
  const isMatched = isPlainObject(value) && value.mappingStatus === 'matched'
  // The expected keys depend on the status: 'matched' needs a supported currency, while 'missing'
  // with a currency key is refused, whatever its value.
  return (
    hasExactKeys(value, ['environment', 'hostname', 'mappingStatus', ...(isMatched ? ['currency'] : [])]) &&
    isOneOf(['prod', 'dev', 'local'], value.environment) &&
    isBoundedText(value.hostname, 253) &&
    isOneOf(['matched', 'missing', 'disabled'], value.mappingStatus) &&
    (!isMatched || isSupportedCurrency(value.currency))
  )
}

const isDomainList = (value: unknown): value is { runtime: PlainObject; items: unknown[] } =>
  hasExactKeys(value, ['runtime', 'items']) && isRuntime(value.runtime) && Array.isArray(value.items)

export const pricingDomain = { read: readDomain }
export const pricingDomainList = {
  read(body: unknown) {
    const { runtime, items } = checked(isDomainList, INVALID_DOMAIN)(body)
    return { runtime, items: items.map(readDomain) }
  },
}
