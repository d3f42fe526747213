/*
 * Renders `useCardSale` with a faked server and checks what it does about payments that were made
 * before, and which card it asks a price for. The first and last tests leave an attempt in storage
 * and expect it to be gone at the end: one is found by ordering the same report again, the other
 * is taken up as soon as the hook is mounted. The middle test starts without one and follows an
 * order from pricing to the mini-program.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import { paymentAttemptStorage } from '@/payments/attempts/PaymentAttemptDeps.ts'
import {
  bindPaymentAttemptCheckout,
  getOrCreatePaymentAttempt,
  storedPaymentAttempts,
} from '@/payments/attempts/paymentAttempts.ts'
import { paymentBuildAdapter } from '@/payments/context/paymentBuildAdapter.ts'
import { notifier } from '@/platform/notifier.ts'
import type { ReportCardIntent } from '@/shared/payments/PaymentIntent.ts'
import { presentation, TX } from '@/shared/payments/testing/samplePayment.ts'
import { cardIntent } from './CardSale.ts'
import { cardPaymentContext } from './cardPaymentContext.ts'
import { useCardSale } from './useCardSale.ts'

const offer: ReportCardOffer = {
  orgSkuId: 'sku',
  reportCardType: 'liuyao',
  packQuantity: 1,
  title: '解象卡',
  priceAmount: '990',
  currency: 'CNY',
}
const order = { offer, quantity: 1, artifactId: 'report' }

beforeEach(() => localStorage.clear())

/**
 * Stores an attempt as a checkout that was left in the middle would: created first, then bound to
 * its transaction. Its fingerprint is an old one, because matching a scope to a report needs a
 * fingerprint but doesn't compare it.
 */
function leaveOpenPayment(intent: ReportCardIntent) {
  const deps = paymentAttemptStorage()
  const attempt = getOrCreatePaymentAttempt(deps, intent, 'fp-old')
  bindPaymentAttemptCheckout(deps, intent, 'fp-old', attempt, { paymentTransactionId: TX, presentation })
  return deps
}

test('who has paid for a report already, at whichever price, isn’t shown a price again', async () => {
  const deps = leaveOpenPayment(cardIntent(order))
  vi.spyOn(quietCommerceClient, 'getPaymentTransactionStatus').mockResolvedValue({ status: 'succeeded' })
  vi.spyOn(quietCommerceClient, 'getReportCardPurchaseStatus').mockResolvedValue({
    kind: 'ready',
    status: {
      type: 'report_card_purchase',
      schemaVersion: 'report_card_purchase_status.v1',
      paymentTransactionId: TX,
      paymentStatus: 'succeeded',
      fulfillmentStatus: 'applied',
      reportAccessStatus: 'unlocked',
    },
  })
  const preview = vi.spyOn(quietCommerceClient, 'previewReportCardPurchase')
  const onFulfilled = vi.fn()
  // Nothing is resumable here, so the attempt can only be found through `order`, by way of
  // `findPaidOrder`.
  const { result } = renderHook(() => useCardSale({ onFulfilled, isResumableScope: () => false }))

  await act(() => result.current.order(order))
  await waitFor(() => expect(onFulfilled).toHaveBeenCalledExactlyOnceWith('unlocked', 'report'))
  expect(preview).not.toHaveBeenCalled()
  expect(result.current).toMatchObject({ sale: null, isPricing: false })
  // Gone because the purchase was confirmed as a success, after which `isPaidAlready` calls
  // `forget`.
  expect(storedPaymentAttempts(deps)).toEqual([])
})

test('a report is opened with the card that is sold now, here and in the mini-program, whichever its user was offered', async () => {
  // The context is shared by the whole module; one still held from before would be used in place
  // of the mocked one.
  cardPaymentContext.forget()
  vi.spyOn(paymentBuildAdapter, 'acquireContext').mockResolvedValue({
    status: 'ready',
    surface: 'native_shell',
    grantToken: 'grant',
    expiresAt: '2099-01-01T00:00:00Z',
  })
  // The pack has the lowest price but holds five cards, and a report takes a single one, so "new"
  // is the offer to expect. The SKU that was ordered is no longer listed.
  vi.spyOn(quietCommerceClient, 'listReportCardOffers').mockResolvedValue([
    { ...offer, orgSkuId: 'pack', packQuantity: 5, priceAmount: '10' },
    { ...offer, orgSkuId: 'new', priceAmount: '1090' },
  ])
  const askPrice = vi.spyOn(quietCommerceClient, 'previewReportCardPurchase')
  // This code makes `priceCards` turn to the mini-program instead of refusing.
  askPrice.mockRejectedValue({ code: 'PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED' })
  // The handoff may fail, since only the intent that it was asked with is checked.
  const handOver = vi.spyOn(quietCommerceClient, 'createPaymentHandoff').mockRejectedValue(new Error())
  vi.spyOn(notifier, 'toast').mockReturnValue()
  const { result } = renderHook(() => useCardSale({ onFulfilled: vi.fn(), isResumableScope: () => false }))

  await act(() => result.current.order(order))
  const intent = cardIntent({ ...order, offer: { ...offer, orgSkuId: 'new' } })
  // Both must carry the replaced offer: the catch in `priceCards` passes on the updated order, not
  // the one that was asked for.
  expect([askPrice.mock.lastCall?.[0].intent, handOver.mock.lastCall?.[0]]).toEqual([intent, intent])
})

test('that cards to keep weren’t paid for after all is told once', async () => {
  // Without an `artifactId` these are cards to keep. For a report the hook would show no toast, as
  // the locked report speaks for itself.
  const deps = leaveOpenPayment(cardIntent({ offer, quantity: 1 }))
  const status = { status: 'failed', attemptDisposition: 'release' }
  // The hook's module takes `getPaymentTransactionStatus` off the client when it loads, so a spy
  // set now would come too late for it. The answer is given one level lower.
  vi.stubGlobal('fetch', async () => Response.json(status))
  const toast = vi.spyOn(notifier, 'toast').mockReturnValue()
  renderHook(() => useCardSale({ onFulfilled: vi.fn(), isResumableScope: () => true }))
  await waitFor(() => expect(toast).toHaveBeenCalledExactlyOnceWith('支付未完成，可重新支付'))
  expect(storedPaymentAttempts(deps)).toEqual([])
})
