// For the iOS build, by way of `launchViaBridge`. Here `payOrder` launches through the payment context.
import type { ClientLaunch, ExpectedAppleProduct } from '@/api/commerce/parseClientLaunch.ts'
import type { MinorAmount } from '@/shared/payments/MinorAmount.ts'
import type { PlainObject } from '@/shared/values.ts'
import { buildPaymentResult, type PaymentResult } from './PaymentResult.ts'

type AppleLaunch = ClientLaunch<'apple_iap'>

export interface AppleProduct {
  productId: string
  productType: ExpectedAppleProduct['productType']
  price: MinorAmount
  subscriptionGroupIdentifier?: string
  period?: ExpectedAppleProduct['period']
  introductoryOfferEligible?: boolean
}

/**
 * `outcome` decides which other fields exist, so check it before reading a transaction or a code.
 */
export type ApplePurchase =
  | { outcome: 'verified'; transactionId: string; transactionJws: string }
  | { outcome: 'pending' }
  | { outcome: 'user_cancelled' }
  | { outcome: 'unverified'; transactionJws?: string; code: string }
  | { outcome: 'failed'; code: string; retryable: boolean }

/**
 * Both ids go along with the observation, the purchase and the report, so the three steps name the
 * same attempt.
 */
interface AppleAttempt {
  paymentTransactionId: string
  purchaseAttemptId: string
}

interface ApplePurchaseRequest extends AppleAttempt {
  productId: string
  appAccountToken: string
  expectedProductType: ExpectedAppleProduct['productType']
  expectedPrice: MinorAmount
  quantity: number
  offer?: PlainObject
}

/** Apple's store, as the iOS shell brings it. */
export interface AppleIapOptions {
  appleStorekit?: {
    loadProducts(productIds: string[]): Promise<AppleProduct[]>
    purchase(request: ApplePurchaseRequest): Promise<ApplePurchase>
    finish(transactionId: string): Promise<void>
  }
  bindAppleIapProductObservation?(
    observation: AppleAttempt & { productObservation: AppleProduct },
  ): Promise<unknown>
  reportAppleIapPurchaseOutcome?(
    report: AppleAttempt & ApplePurchase,
  ): Promise<{ status: string; transactionId?: string }>
}

type AppleIapResult = PaymentResult & { status: 'success' | 'fail' | 'pending' | 'cancel' }

/** The purchase is finished in the store only once our server has delivered it. */
export async function purchaseWithAppleIap(
  { appleStorekit, bindAppleIapProductObservation, reportAppleIapPurchaseOutcome }: AppleIapOptions,
  launch: AppleLaunch,
): Promise<AppleIapResult> {
  // The three parts are checked before the store is touched, so no purchase starts that could not
  // be bound or reported afterwards.
  if (!appleStorekit) throw new Error('apple IAP StoreKit bridge is unavailable')
  if (!bindAppleIapProductObservation) throw new Error('apple IAP product observation binder is unavailable')
  if (!reportAppleIapPurchaseOutcome) throw new Error('apple IAP outcome reporter is unavailable')

  const { productId, expected, offer, paymentTransactionId, purchaseAttemptId } = launch
  const quantity = checkedAppleIapQuantity(launch)
  // Picked by id, not by position, so an empty list or one with other products ends in the error
  // below.
  const product = (await appleStorekit.loadProducts([productId])).find(one => one.productId === productId)
  if (!product) throw new Error('Apple IAP StoreKit product is unavailable')
  assertAppleIapProductMatches(launch, product)

  const attempt = { paymentTransactionId, purchaseAttemptId }
  // Awaited before the purchase: if binding fails, the error leaves this method and nothing is
  // bought.
  await bindAppleIapProductObservation({ ...attempt, productObservation: product })
  // A promotional offer is handed to the store. An introductory one is not passed on;
  // `assertAppleIapProductMatches` has checked its eligibility by now.
  const purchase = await appleStorekit.purchase({
    ...attempt,
    productId,
    appAccountToken: launch.appAccountToken,
    expectedProductType: expected.productType,
    expectedPrice: expected.price,
    quantity,
    ...(offer?.type === 'promotional' && { offer }),
  })
  // Cancelled and failed purchases are reported too. If the report rejects, `finish` is not
  // reached, and StoreKit keeps an unfinished transaction and delivers it again.
  const report = await reportAppleIapPurchaseOutcome(toAppleIapOutcomeReport(launch, purchase))

  const end = (status: AppleIapResult['status']) =>
    buildPaymentResult(status, paymentTransactionId) as AppleIapResult
  // Needs both sides. A verified purchase that the server calls "pending" gives `pending`, one it
  // calls "rejected" gives `fail`, and in both cases the transaction stays unfinished.
  if (purchase.outcome === 'verified' && report.status === 'effect_durable') {
    // The id the server names goes first; the store's own is used when the reply has none.
    await appleStorekit.finish(report.transactionId ?? purchase.transactionId)
    return end('success')
  }
  // Comes before the cancel check, so a cancelled purchase whose report says "pending" is still
  // `pending`.
  if (purchase.outcome === 'pending' || report.status === 'pending') return end('pending')
  return end(purchase.outcome === 'user_cancelled' ? 'cancel' : 'fail')
}

function checkedAppleIapQuantity({ expected }: AppleLaunch): number {
  // Tests the text, not the number: "1" to "10" pass, while "0", "11", "02" and "1.0" are refused.
  // `Number` below can therefore yield nothing but a whole number in range.
  if (!/^([1-9]|10)$/.test(expected.quantity)) {
    throw new Error('Apple IAP launch quantity must be canonical 1..10')
  }
  const quantity = Number(expected.quantity)
  if (quantity > 1 && expected.productType !== 'CONSUMABLE') {
    throw new Error('Apple IAP quantity above one requires a consumable product')
  }
  return quantity
}

/**
 * Throws unless the store's product is what the server expects. Amounts are compared without
 * conversion, so "1800" and "1900" differ, and so would "1800" and "01800". Subscription fields
 * count as equal when both sides lack them, as with a consumable; a period on one side only is a
 * mismatch.
 */
export function assertAppleIapProductMatches(
  { productId, expected, offer }: AppleLaunch,
  product: AppleProduct,
) {
  const isExpected =
    product.productId === productId &&
    product.productType === expected.productType &&
    product.price.currency === expected.price.currency &&
    product.price.amountMinor === expected.price.amountMinor &&
    product.subscriptionGroupIdentifier === expected.subscriptionGroupIdentifier &&
    product.period?.unit === expected.period?.unit &&
    product.period?.count === expected.period?.count
  if (!isExpected) throw new Error('Apple IAP StoreKit product does not match server launch expectation')
  // Unknown eligibility is refused like a plain no, since the field may be missing.
  if (offer?.type === 'introductory' && product.introductoryOfferEligible !== true) {
    throw new Error('Apple IAP introductory offer eligibility is not proven')
  }
}

/** Copies only what the server is told of each outcome. */
export function toAppleIapOutcomeReport(
  { paymentTransactionId, purchaseAttemptId }: AppleLaunch,
  purchase: ApplePurchase,
): AppleAttempt & ApplePurchase {
  const attempt = { paymentTransactionId, purchaseAttemptId }
  const { outcome } = purchase
  // Fields are named one by one instead of spreading the purchase, so extra ones that the bridge
  // attaches at run time stay out of the report. A new field for the server has to be added here.
  switch (outcome) {
    case 'verified':
      return {
        ...attempt,
        outcome,
        transactionId: purchase.transactionId,
        transactionJws: purchase.transactionJws,
      }
    case 'unverified': {
      const { transactionJws, code } = purchase
      // A missing or empty `transactionJws` leaves the key out instead of sending an empty value.
      return { ...attempt, outcome, ...(transactionJws && { transactionJws }), code }
    }
    case 'failed':
      return { ...attempt, outcome, code: purchase.code, retryable: purchase.retryable }
    // Reached by `pending` and `user_cancelled`, which carry nothing besides the outcome.
    default:
      return { ...attempt, outcome }
  }
}
