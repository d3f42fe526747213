/*
 * Checks the unknown launch part of a checkout response and hands it back typed only if its keys
 * and values fit the kind of launch it claims to be. parseClientLaunch asks isClientLaunch, which
 * picks a row of LAUNCH_RULES by launchType, adds the payment id that every launch carries, and
 * tests the set of keys before the values. The Apple row leads on to nested checks of product and
 * period. All failures end in the same error from invalidCheckout, so a caller can't tell which
 * field was wrong.
 */
import { isCheckoutAmount, type MinorAmount } from '@/shared/payments/MinorAmount.ts'
import {
  hasExactKeys,
  hasKeys,
  isBoundedText,
  isOneOf,
  isPlainObject,
  isPositiveCount,
  isStringMap,
  type PlainObject,
} from '@/shared/values.ts'

const APPLE_PRODUCT_TYPES = [
  'CONSUMABLE',
  'NON_CONSUMABLE',
  'NON_RENEWING_SUBSCRIPTION',
  'AUTO_RENEWABLE_SUBSCRIPTION',
] as const
const PERIOD_UNITS = ['week', 'month', 'year'] as const
const APPLE_QUANTITIES = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '10'] as const

export interface ExpectedAppleProduct {
  productType: (typeof APPLE_PRODUCT_TYPES)[number]
  price: MinorAmount
  /**
   * Text, not a number: '10' passes, '11' is refused.
   */
  quantity: (typeof APPLE_QUANTITIES)[number]
  subscriptionGroupIdentifier?: string
  period?: { unit: (typeof PERIOD_UNITS)[number]; count: number }
}

interface XpaySignature {
  signData: string
  paySig: string
  signature: string
}

interface LaunchDetails {
  wechat_jsapi: { jsapi: Record<string, string> }
  wechat_h5: { h5Url: string }
  wechat_app: { appPay: Record<string, string> }
  stripe_checkout: { url: string }
  wechat_xpay_virtual: XpaySignature & { mode: 'short_series_goods' }
  wechat_xpay_apple_subscribe: XpaySignature
  apple_iap: {
    schemaVersion: 'apple_iap_client_launch.v2'
    purchaseAttemptId: string
    productId: string
    appAccountToken: string
    expected: ExpectedAppleProduct
    offer?: PlainObject
  }
}

export type LaunchType = keyof LaunchDetails

/** How the provider is started for one payment. */
export type ClientLaunch<T extends LaunchType = LaunchType> = {
  /**
   * Mapping over T and then indexing by T gives a union with one member per type, so a test of
   * launchType narrows the other fields too.
   */
  [Type in T]: { launchType: Type; paymentTransactionId: string } & LaunchDetails[Type]
}[T]

/**
 * A plain boolean, not a type guard: the compiler learns nothing from single rules, only from
 * isClientLaunch as a whole. A change to LaunchDetails needs the matching change in the rules.
 */
type Rule = (value: unknown) => boolean

const text =
  (max: number): Rule =>
  value =>
    isBoundedText(value, max)
const exactly =
  (expected: string): Rule =>
  value =>
    value === expected

const XPAY_RULES = { signData: text(20_000), paySig: text(2000), signature: text(2000) }

/** What each kind of launch holds besides its type and payment: every key, and no other. */
const LAUNCH_RULES: { [Type in LaunchType]: Record<Exclude<keyof LaunchDetails[Type], 'offer'>, Rule> } = {
  wechat_jsapi: { jsapi: isStringMap },
  wechat_h5: { h5Url: text(2048) },
  wechat_app: { appPay: isStringMap },
  stripe_checkout: { url: text(2048) },
  wechat_xpay_virtual: { mode: exactly('short_series_goods'), ...XPAY_RULES },
  wechat_xpay_apple_subscribe: XPAY_RULES,
  apple_iap: {
    schemaVersion: exactly('apple_iap_client_launch.v2'),
    purchaseAttemptId: text(120),
    productId: text(200),
    appAccountToken: text(200),
    expected: isExpectedAppleProduct,
  },
}

export const invalidCheckout = () => new Error('invalid payment offer checkout response')

export function parseClientLaunch(value: unknown): ClientLaunch {
  // On success the caller gets the same object that came in, not a copy.
  if (!isClientLaunch(value)) throw invalidCheckout()
  return value
}

function isClientLaunch(value: unknown): value is ClientLaunch {
  if (!isPlainObject(value) || !isLaunchType(value.launchType)) return false
  const rules: Record<string, Rule> = { paymentTransactionId: text(80), ...LAUNCH_RULES[value.launchType] }
  // The type of LAUNCH_RULES leaves offer out, so it is let in here for Apple alone and checked at
  // the end. With any other launch type the key itself is refused.
  const optional = value.launchType === 'apple_iap' ? ['offer'] : []
  return (
    hasKeys(value, ['launchType', ...Object.keys(rules)], optional) &&
    Object.entries(rules).every(([key, isValid]) => isValid(value[key])) &&
    (!Object.hasOwn(value, 'offer') || isPlainObject(value.offer))
  )
}

function isLaunchType(value: unknown): value is LaunchType {
  // An own key is required because the table inherits names such as "toString", which must not
  // pass for a launch type.
  return typeof value === 'string' && Object.hasOwn(LAUNCH_RULES, value)
}

/**
 * LAUNCH_RULES refers to this while the module loads, which works because function declarations
 * are hoisted; a const arrow down here would not be ready yet.
 */
function isExpectedAppleProduct(value: unknown): boolean {
  if (!hasKeys(value, ['productType', 'price', 'quantity'], ['subscriptionGroupIdentifier', 'period'])) {
    return false
  }
  const { productType, price, quantity, subscriptionGroupIdentifier, period } = value
  return (
    isOneOf(APPLE_PRODUCT_TYPES, productType) &&
    isCheckoutAmount(price) &&
    isOneOf(APPLE_QUANTITIES, quantity) &&
    (subscriptionGroupIdentifier === undefined || isBoundedText(subscriptionGroupIdentifier, 200)) &&
    (period === undefined || isApplePeriod(period))
  )
}

function isApplePeriod(value: unknown): boolean {
  return (
    hasExactKeys(value, ['unit', 'count']) &&
    isOneOf(PERIOD_UNITS, value.unit) &&
    isPositiveCount(value.count)
  )
}
