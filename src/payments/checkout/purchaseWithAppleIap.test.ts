/*
 * Runs `purchaseWithAppleIap` against a fake store and a fake server reply. `startStore` takes the
 * store's answer to a purchase, the status the server reports and the product on sale, and its
 * `buy` starts a purchase. The table checks how store and server together decide the result, and
 * the last test checks refusals that come before the store is asked to buy.
 */
import { expect, test, vi } from 'vitest'
import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import { TX } from '@/shared/payments/testing/samplePayment.ts'
import { type AppleProduct, type ApplePurchase, purchaseWithAppleIap } from './purchaseWithAppleIap.ts'

const price = { currency: 'CNY', amountMinor: '1800' } as const
const launch: ClientLaunch<'apple_iap'> = {
  launchType: 'apple_iap',
  schemaVersion: 'apple_iap_client_launch.v2',
  paymentTransactionId: TX,
  purchaseAttemptId: 'attempt',
  productId: 'pack',
  appAccountToken: 'token',
  expected: { productType: 'CONSUMABLE', price, quantity: '2' },
}
const product: AppleProduct = { productId: 'pack', productType: 'CONSUMABLE', price }

function startStore(purchase: ApplePurchase, status = 'effect_durable', sold = product) {
  const storekit = {
    loadProducts: vi.fn(async () => [sold]),
    purchase: vi.fn(async () => purchase),
    finish: vi.fn(async () => {}),
  }
  // The change is spread shallowly, so a new `expected` replaces the whole object and must be
  // complete.
  const buy = (change: Partial<typeof launch> = {}) =>
    purchaseWithAppleIap(
      {
        appleStorekit: storekit,
        bindAppleIapProductObservation: async () => {},
        reportAppleIapPurchaseOutcome: async () => ({ status, transactionId: 'apple-1' }),
      },
      { ...launch, ...change },
    )
  return { storekit, buy }
}

const verified: ApplePurchase = { outcome: 'verified', transactionId: 'apple-1', transactionJws: 'jws' }

// The columns are the result, the store's answer, the server's status and the number of `finish`
// calls.
test.each<[string, ApplePurchase, string, number]>([
  ['success', verified, 'effect_durable', 1],
  ['pending', verified, 'pending', 0],
  ['fail', verified, 'rejected', 0],
  ['pending', { outcome: 'pending' }, 'recorded', 0],
  ['cancel', { outcome: 'user_cancelled' }, 'recorded', 0],
  ['fail', { outcome: 'failed', code: 'x', retryable: true }, 'recorded', 0],
])('%s: %o, server says %s', async (result, purchase, status, finished) => {
  const { storekit, buy } = startStore(purchase, status)
  await expect(buy()).resolves.toEqual({ status: result, paymentTransactionId: TX })
  expect(storekit.finish).toHaveBeenCalledTimes(finished)
})

test('a product at another price, or a quantity that can’t be, is never bought', async () => {
  const dearer = startStore(verified, 'effect_durable', {
    ...product,
    price: { ...price, amountMinor: '1900' },
  })
  await expect(dearer.buy()).rejects.toThrow('does not match server launch expectation')
  const { storekit, buy } = startStore(verified)
  // The launch asks for a quantity of 2, which passes for a consumable, so changing the type alone
  // makes it invalid.
  const expected = { ...launch.expected, productType: 'NON_CONSUMABLE' as const }
  await expect(buy({ expected })).rejects.toThrow('requires a consumable product')
  // Gathers the purchase calls of both stores, so one empty list proves that neither was asked.
  expect([dearer.storekit, storekit].flatMap(store => store.purchase.mock.calls)).toEqual([])
})
