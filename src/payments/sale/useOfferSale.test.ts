/*
 * Runs `useOfferSale` together with the real `usePaymentReadiness` in one rendered hook, with
 * spies for the payment context, the price request and toasts. Each test opens a page through
 * `openPage` and steers the timing from there, by changing what the spies answer or by holding a
 * promise open and settling it later. Renewing the readiness is what makes a price outdated. What
 * lies in storage outlives the hook, so it is emptied before each test, and an open payment has to
 * be left there before the page opens.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { notifier } from '@/platform/notifier.ts'
import type { ReadyPaymentContext } from '@/shared/payments/PaymentContext.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PaymentTransactionStatus } from '@/shared/payments/paymentStatus.ts'
import { presentation, TX } from '@/shared/payments/testing/samplePayment.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { paymentAttemptStorage } from '../attempts/PaymentAttemptDeps.ts'
import { bindPaymentAttemptCheckout, getOrCreatePaymentAttempt } from '../attempts/paymentAttempts.ts'
import { paymentBuildAdapter } from '../context/paymentBuildAdapter.ts'
import { usePaymentReadiness } from '../readiness/usePaymentReadiness.ts'
import { chosenMethod } from './PricedSale.ts'
import { useOfferSale } from './useOfferSale.ts'

/**
 * Each acquisition yields this same object, so a renewed context differs from the last by its
 * generation, not by its content.
 */
const context: ReadyPaymentContext = {
  status: 'ready',
  surface: 'native_shell',
  grantToken: 'grant',
  expiresAt: '2099-01-01T00:00:00Z',
}
const intent: PaymentIntent = { intentType: 'credit_pack_purchase', orgSkuId: 'pack' }
const price = { currency: 'CNY', amountMinor: '1990' } as const

beforeEach(() => {
  localStorage.clear()
  vi.spyOn(paymentBuildAdapter, 'acquireContext').mockResolvedValue(context)
  // What goes out through `fetch` without a spy gets an empty response, so the tests need no
  // network.
  vi.stubGlobal('fetch', async () => new Response())
})

/**
 * '19.90' gives the fingerprint 'fp-19.90' and the amount text '19.90', while `price` stays the
 * same for every amount. That is enough, since `priceChangeNotice` compares the texts.
 */
const previewOf = (amountText: string) => ({
  options: [
    {
      available: true as const,
      purchaseMode: 'one_time' as const,
      orgSkuId: 'pack',
      previewFingerprint: `fp-${amountText}`,
      listPrice: price,
      payablePrice: price,
      presentation: { ...presentation, amountText },
    },
  ],
})

async function openPage() {
  const onPaid = vi.fn()
  const toast = vi.spyOn(notifier, 'toast').mockReturnValue()
  const askPreview = vi.spyOn(quietCommerceClient, 'paymentOfferPreview')
  askPreview.mockImplementation(async () => previewOf('19.90'))
  const { result } = renderHook(() => {
    const readiness = usePaymentReadiness('test')
    const sale = useOfferSale({
      readiness,
      isBlocked: false,
      intentOf: () => intent,
      findOffer: ({ options }) => options[0],
      nameOf: () => '积分包',
      refusalText: error => (error ? '没有报价' : '买不了'),
      onPaid,
      isEarlierScope: scope => scope.startsWith('credit_pack_purchase:'),
      isResumableScope: scope => scope.startsWith('credit_pack_purchase:'),
      mayPayBeside: () => false,
      resumedIntentType: 'recharge',
    })
    return { readiness, sale }
  })
  // An order before this would only refresh the readiness and be dropped, without asking for a
  // price.
  await waitFor(() => expect(result.current.readiness.ctaEnabled).toBe(true))
  const order = () => act(() => result.current.sale.order({}))
  /** How many purchases telemetry takes them for. */
  const purchaseCount = () => new Set(askPreview.mock.calls.map(([, context]) => context.paymentFlowId)).size
  // `page` is a function because each render replaces `result.current`; a value kept from earlier
  // would show old state.
  return { page: () => result.current, order, onPaid, toast, askPreview, purchaseCount }
}

/**
 * The attempt has the intent that the tests order, but an older fingerprint, and is bound to a
 * transaction whose status can be asked for.
 */
function leaveOpenPayment() {
  const deps = paymentAttemptStorage()
  const attempt = getOrCreatePaymentAttempt(deps, intent, 'fp-old')
  bindPaymentAttemptCheckout(deps, intent, 'fp-old', attempt, { paymentTransactionId: TX, presentation })
}

test('a price that belongs to an older payment context is asked for again, and a new one pointed out', async () => {
  const { page, order, askPreview, purchaseCount } = await openPage()
  await order()
  expect(page().sale.sale).toMatchObject({ generation: 1, priceChangeNotice: undefined })

  // Has to come before the refresh, since the new generation makes the hook ask by itself.
  askPreview.mockImplementation(async () => previewOf('29.90'))
  await act(() => page().readiness.refresh())
  await waitFor(() =>
    expect(page().sale.sale).toMatchObject({
      generation: 2,
      priceChangeNotice: '商品或价格已更新为 积分包 ¥29.90，请确认后再支付',
    }),
  )
  // One question for each generation: `repricedGeneration` keeps later renders from asking again
  // for the same one.
  expect(askPreview).toHaveBeenCalledTimes(2)
  // Pricing again passes on the old sale with its `paymentFlowId`, so both questions count as one
  // purchase. After closing, the order is a bare object and gets a new id.
  expect(purchaseCount()).toBe(1)

  act(() => page().sale.close())
  await order()
  expect(purchaseCount()).toBe(2)
})

test('a new price can be paid in each of its ways, first of all in the chosen one if that is still there', async () => {
  const { page, order, askPreview } = await openPage()
  const offer = (...ways: string[]) =>
    askPreview.mockImplementation(async () => {
      const { options } = previewOf('19.90')
      const paymentMethods = ways.map(previewFingerprint => ({ previewFingerprint, presentation }))
      return { options: options.map(option => ({ ...option, paymentMethods })) }
    })
  const ways = () => {
    const { sale } = page().sale
    const { paymentMethods, selectedPreviewFingerprint } = (sale && chosenMethod(sale)) ?? {}
    return [selectedPreviewFingerprint, paymentMethods?.length]
  }
  offer('a', 'b')
  await order()
  act(() => page().sale.selectMethod({ previewFingerprint: 'b', presentation }))
  // The sale keeps 'b' as its choice through both rounds. In 'c', 'b' it is found and stays; in
  // 'c', 'd' it is missing, so the first, 'c', counts.
  for (const [next, chosen] of [
    [['c', 'b'], 'b'],
    [['c', 'd'], 'c'],
  ] as const) {
    offer(...next)
    await act(() => page().readiness.refresh())
    // The old sale stays in place until the new price arrives, so without waiting for its
    // generation `ways` could still read the old methods.
    await waitFor(() => expect(page().sale.sale?.generation).toBe(page().readiness.generation))
    expect(ways()).toEqual([chosen, 2])
  }
})

test('an answer for a context that was renewed meanwhile is never shown', async () => {
  const { page, askPreview, purchaseCount } = await openPage()
  let answer = (_preview: ReturnType<typeof previewOf>) => {}
  // Holds back only the first answer; the question asked after the renewal gets the usual 19.90.
  askPreview.mockImplementationOnce(() => new Promise(resolve => (answer = resolve)))
  act(() => void page().sale.order({}))
  await act(() => page().readiness.refresh())
  // The late 1.00 is taken as outdated, which postpones the order. The effect then orders it again
  // under the same `paymentFlowId`, hence one purchase.
  act(() => answer(previewOf('1.00')))
  await waitFor(() => expect(page().sale.sale?.preview.previewFingerprint).toBe('fp-19.90'))
  expect(purchaseCount()).toBe(1)
})

test('what was chosen last is sold, whichever price comes first, and another tap on it asks nothing anew', async () => {
  const { page, askPreview } = await openPage()
  const answers: ((preview: ReturnType<typeof previewOf>) => void)[] = []
  askPreview.mockImplementation(() => new Promise(resolve => answers.push(resolve)))
  // 'basic' replaces 'pro' as the question that counts. The second 'basic' equals the one under
  // way and returns early, so three taps make two requests.
  for (const tier of ['pro', 'basic', 'basic']) act(() => void page().sale.order({ tier }))
  expect(answers).toHaveLength(2)

  await act(async () => answers[0]?.(previewOf('29.90')))
  // The answer for 'pro' must not end the pricing state either, as that belongs to 'basic' by now.
  expect(page().sale).toMatchObject({ sale: null, isPricing: true })
  await act(async () => answers[1]?.(previewOf('9.90')))
  expect(page().sale).toMatchObject({ sale: { tier: 'basic' }, isPricing: false })
})

test('an order that was taken back isn’t priced once the next context is there', async () => {
  const { page, askPreview } = await openPage()
  let answer = (_preview: ReturnType<typeof previewOf>) => {}
  askPreview.mockImplementationOnce(() => new Promise(resolve => (answer = resolve)))
  let arrive = (_context: ReadyPaymentContext) => {}
  // Keeps the next context from arriving until `arrive` is called, which leaves time to close in
  // between.
  vi.spyOn(paymentBuildAdapter, 'acquireContext').mockReturnValue(new Promise(resolve => (arrive = resolve)))
  act(() => void page().sale.order({}))
  act(() => void page().readiness.refresh())
  await act(async () => answer(previewOf('19.90')))
  // Closing also clears a postponed order. Otherwise the effect would ask for its price as soon as
  // `ctaEnabled` is true again.
  act(() => page().sale.close())
  await act(async () => arrive(context))
  expect(page().readiness.ctaEnabled).toBe(true)
  expect(askPreview).toHaveBeenCalledTimes(1)
})

// An empty list leads to a refusal without an error, a rejected request to one with it, and
// `refusalText` picks its words by that.
test.each([
  { name: 'isn’t sold any more', answer: async () => ({ options: [] }), reason: '买不了' },
  { name: 'has no price', answer: () => Promise.reject(new Error('offline')), reason: '没有报价' },
])('who wants what $name is told so', async ({ answer, reason }) => {
  const { page, order, toast, askPreview } = await openPage()
  askPreview.mockImplementation(answer)
  await order()
  expect(toast).toHaveBeenCalledExactlyOnceWith(reason)
  expect(page().sale.sale).toBeNull()
})

test('a login that ends while the price is asked for isn’t told a second time', async () => {
  const { page, order, toast, askPreview } = await openPage()
  askPreview.mockImplementation(async () => {
    // The session ends before the request fails, so `price` finds another session number and
    // returns before it would tell the refusal.
    useSessionStore.getState().clear()
    throw new Error('401')
  })
  await order()
  expect(toast).not.toHaveBeenCalled()
  expect(page().sale.sale).toBeNull()
})

test('an earlier payment that arrives is told, and closes a sheet that asks to pay again', async () => {
  leaveOpenPayment()
  let arrive = (_status: PaymentTransactionStatus) => {}
  // The status stays unanswered until `arrive`, so that the sheet can open while the earlier
  // payment is undecided.
  vi.spyOn(quietCommerceClient, 'getPaymentTransactionStatus').mockImplementation(
    () => new Promise(resolve => (arrive = resolve)),
  )
  const { page, order, onPaid, toast } = await openPage()
  await order()
  expect(page().sale.sale).not.toBeNull()

  // No sheet shows this success, so `takeSuccess` calls `onPaid`, toasts, and closes the sheet
  // because it is still at the stage 'method'.
  await act(async () => arrive({ status: 'succeeded' }))
  await waitFor(() => expect(toast).toHaveBeenCalledExactlyOnceWith('支付成功'))
  expect(onPaid).toHaveBeenCalledTimes(1)
  expect(page().sale.sale).toBeNull()
  expect(page().readiness.ctaEnabled).toBe(true)
})

test('who closes the sheet over a payment that still runs is told of it by the page', async () => {
  // Never settles, so the payment is still running when the sheet is closed. For the same reason
  // `pay` is not awaited below.
  vi.spyOn(paymentBuildAdapter, 'freshCheckoutProof').mockReturnValue(new Promise(() => {}))
  const { page, order } = await openPage()
  await order()
  act(() => void page().sale.pay())
  expect(page().sale.resumed).toBe('none')
  act(() => page().sale.close())
  // `isPaying` outlasts the closing, and without a sale `useSale` turns that into 'open', though
  // no earlier payment was found.
  expect(page().sale).toMatchObject({ sale: null, resumed: 'open' })
})
