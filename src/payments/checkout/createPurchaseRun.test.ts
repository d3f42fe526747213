/*
 * Runs the purchase flow of a page from press to end against a simulated shop, whose price,
 * delays, lost answers and WeChat behaviour a test sets before it presses. Attempts go to
 * `localStorage`, so a later press, or a second page opened in the same test, finds what an
 * earlier one left. Tests compare three views that can differ: what `pay` resolves to, what the
 * sheet and the readiness state show, and what the shop recorded in `payments` and `charged()`.
 * Long waits are made by moving the shop's clock, so a payment has to be started without awaiting
 * it first.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import { storedPaymentAttempts } from '../attempts/paymentAttempts.ts'
import { moveApp, passTime } from '../testing/passTime.ts'
import { startShop } from '../testing/startShop.ts'

// An attempt left by one test would be taken for an earlier payment in the next, and its key sent
// again.
beforeEach(() => localStorage.clear())
afterEach(() => moveApp('visible'))

/**
 * Lists the attempts of every scope under the storage prefix and skips records that don't parse.
 * Empty means that nothing is left to be resumed or sent again.
 */
const stored = () => storedPaymentAttempts({ storage: localStorage })

test('who pays is charged once, and told so', async () => {
  const { openPage, charged } = startShop()
  const page = await openPage()
  // Both calls are made before either is awaited, so the second meets the first still under way.
  // It is turned away as "busy", not queued.
  const presses = [page.pay(), page.run.pay(page.order())]
  expect(await Promise.all(presses)).toMatchObject([{ kind: 'ended', status: 'success' }, { kind: 'busy' }])
  expect(page.stage()).toBe('success')
  expect(page.readiness.current().state).toBe('terminal')
  expect(charged()).toEqual(['19.90'])
  // Success removes the record. If it stayed, the next purchase of the same offer would meet this
  // finished payment.
  expect(stored()).toEqual([])
})

test('who cancels in WeChat can pay after all', async () => {
  const { shop, payments, openPage, charged } = startShop()
  const page = await openPage()
  shop.wechat = 'cancels'
  expect(await page.pay()).toMatchObject({ status: 'cancel' })
  expect(page.stage()).toBe('cancelled')
  // The cancel has reached the shop, which closed the payment. Nobody can be charged for it later,
  // so the next press may make a new one.
  expect(payments.map(({ status }) => status)).toEqual(['closed'])

  shop.wechat = 'pays'
  page.run.retry()
  expect(await page.pay()).toMatchObject({ status: 'success' })
  expect(charged()).toEqual(['19.90'])
})

describe('who has paid, though WeChat says that they cancelled,', () => {
  // Leaves a payment that the shop counts as paid while the page was told "cancel". WeChat is set
  // back to "pays" so that a wrong second launch would show up as a second charge.
  async function cancelInVain() {
    const opened = startShop()
    const page = await opened.openPage()
    opened.shop.wechat = 'pays and cancels'
    expect(await page.pay()).toMatchObject({ status: 'cancel' })
    opened.shop.wechat = 'pays'
    return { ...opened, page }
  }

  // The earlier payment is asked after before a new checkout, whatever the price is now. In the
  // second case the offer costs 29.90, yet the press ends with the 19.90 already paid.
  test.each([
    { name: 'goes on', price: '19.90' },
    { name: 'orders again at another price', price: '29.90' },
  ])('is told so instead of paying twice when they $name', async ({ price }) => {
    const { page, shop, charged } = await cancelInVain()
    shop.price = price
    page.run.reset()
    expect(await page.pay()).toMatchObject({ status: 'success', isShown: true })
    expect(page.stage()).toBe('success')
    expect(charged()).toEqual(['19.90'])
    expect(stored()).toEqual([])
  })

  test('learns it when the page is seen again', async () => {
    const { page } = await cancelInVain()
    expect(page.stage()).toBe('cancelled')
    // For a cancelled attempt, "pending" and "fail" end quietly in `takeUp`. Success goes on to
    // `showStatus`, which is what moves the sheet on from "cancelled".
    await page.run.resume()
    expect(page.stage()).toBe('success')
  })

  test('isn’t asked to pay while nobody can tell', async () => {
    const { page, shop, payments } = await cancelInVain()
    page.run.retry()
    // The one status request that fails is the question about the earlier payment. Without an
    // answer it may have been paid, so the press ends in "cancel" again and makes no second
    // payment.
    shop.lost.statuses = 1
    expect(await page.pay()).toMatchObject({ status: 'cancel' })
    expect(page.stage()).toBe('cancelled')
    expect(payments).toHaveLength(1)
  })
})

test('a checkout whose answer got lost is no second payment', async () => {
  const { shop, payments, openPage } = startShop()
  const page = await openPage()
  shop.lost.checkouts = 1
  expect(await page.pay()).toMatchObject({ kind: 'failed' })
  expect(page.stage()).toBe('fail')
  page.run.retry()
  expect(await page.pay()).toMatchObject({ status: 'success' })
  // The attempt was stored before the checkout and has no transaction id yet. Within its 30
  // minutes the retry sends the same idempotency key, and gets the payment that the shop had
  // already made.
  expect(payments).toHaveLength(1)
})

test('a payment whose status can’t be read is never called failed; its success comes later', async () => {
  const { shop, clock, openPage } = startShop()
  const onResumed = vi.fn()
  const page = await openPage({ onResumed })
  // A failed read leaves the status at "pending", and an attempt that couldn't be asked after is
  // polled again. Once the two failures are used up, a later poll reads the success.
  shop.lost.statuses = 2
  expect(await page.run.pay(page.order())).toMatchObject({ kind: 'ended', status: 'pending' })
  expect(page.stage()).toBe('confirming')
  expect(page.readiness.current().state).toBe('outcome_unknown')

  await passTime(clock, 10_000)
  expect(page.stage()).toBe('success')
  expect(onResumed).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ status: 'success', isShown: true }),
  )
})

test('a payment that the app didn’t live to see is found at the next start', async () => {
  const { shop, clock, openPage, charged } = startShop()
  shop.wechat = 'pays unheard'
  const killed = await openPage()
  // Not awaited: WeChat reports nothing back, so this promise settles much later, after the second
  // page has opened.
  const left = killed.run.pay(killed.order())
  await passTime(clock, 1000)
  killed.run.stop()

  const onResumed = vi.fn()
  const page = await openPage({ onResumed })
  // The new page's sheet knows nothing of this payment, hence `isShown: false`: the page itself
  // has to tell the user.
  expect(onResumed).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ status: 'success', isShown: false }),
  )
  // Where only the page was left, it hears of the payment, too.
  await passTime(clock, 60_000)
  // The second page has settled the attempt and removed its record. `settlePaymentAttempt` then
  // gives false to the first page, which must not tell the same end twice.
  expect(await left).toEqual({ kind: 'called_off' })
  expect([page.stage(), page.readiness.current().state]).toEqual(['method', 'context_ready'])
  expect(charged()).toEqual(['19.90'])
  expect(stored()).toEqual([])
})

test('a payment that stays open is told so, at last as one that takes too long', async () => {
  const { shop, clock, payments, openPage } = startShop()
  const page = await openPage()
  shop.wechat = 'does nothing'
  await page.pay()
  expect(page.resumed()).toBe('open')
  // Age counts from `createdAtMs` and must exceed 300,000 ms to be stale. A stale payment
  // schedules no further poll, so the test resumes by hand.
  await passTime(clock, 5 * 60_000)
  await page.run.resume()
  expect(page.resumed()).toBe('stale')

  // It is asked after on each visit: it may have been paid after all.
  if (payments[0]) payments[0].status = 'succeeded'
  await page.run.resume()
  expect(page.resumed()).toBe('none')
})

test('a payment that is told nowhere is told by the page, which goes on selling', async () => {
  const { shop, clock, openPage } = startShop()
  const page = await openPage()
  shop.wechat = 'pays unheard'
  const end = page.run.pay(page.order())
  await passTime(clock, 5000)
  page.run.stall()
  page.run.stall()
  expect(page.stage()).toBe('manual')
  // Closes the sheet while `pay` is still waiting. The payment goes on without it, and its end
  // comes back with `isShown: false`.
  page.run.reset()
  await passTime(clock, 15_000)
  expect(await end).toMatchObject({ status: 'success', isShown: false })
  expect([page.stage(), page.readiness.current().state]).toEqual(['method', 'context_ready'])
})

describe('a price that has changed', () => {
  test('is agreed to before anything is launched', async () => {
    const { shop, payments, openPage, charged } = startShop()
    const page = await openPage()
    // Taken before the price changes, so this order still carries 19.90 when the checkout answers
    // with 29.90.
    const order = page.order()
    shop.price = '29.90'
    expect(await page.run.pay(order)).toEqual({ kind: 'price_again' })
    expect(page.stage()).toBe('method')
    expect(await page.pay()).toMatchObject({ status: 'success' })
    expect(charged()).toEqual(['29.90'])
    // The first checkout did make a payment at the shop, but it wasn't launched. The agreed price
    // gets a payment of its own, so there are two payments and one charge.
    expect(payments).toHaveLength(2)
  })

  test('for a moment only, doesn’t stand in the way of the next try', async () => {
    const { shop, openPage, charged } = startShop()
    const page = await openPage()
    const order = page.order()
    shop.price = '29.90'
    expect(await page.run.pay(order)).toEqual({ kind: 'price_again' })
    shop.price = '19.90'
    expect(await page.pay()).toMatchObject({ status: 'success' })
    expect(charged()).toEqual(['19.90'])
  })

  test('keeps a payment that was launched before', async () => {
    const { shop, payments, openPage } = startShop()
    const page = await openPage({ mayPayBeside: ({ isSamePayment }) => isSamePayment })
    shop.wechat = 'does nothing'
    await page.pay()
    // The shop now gives another price for a payment that was already launched. Its record has a
    // transaction id and must survive "price_again", as the user may still pay it.
    if (payments[0]) payments[0].amountText = '29.90'
    page.run.reset()
    expect(await page.pay()).toEqual({ kind: 'price_again' })
    expect(stored()).toMatchObject([{ paymentTransactionId: payments[0]?.id }])
  })

  test.each([
    { name: 'stops beside an open payment', mayPay: false, charges: ['19.90'] },
    { name: 'may be paid beside an open payment', mayPay: true, charges: ['19.90', '29.90'] },
  ])('$name where the page says so', async ({ mayPay, charges }) => {
    const { shop, clock, payments, openPage, charged } = startShop()
    const onResumed = vi.fn()
    const page = await openPage({ mayPayBeside: () => mayPay, onResumed })
    shop.wechat = 'does nothing'
    expect(await page.pay()).toMatchObject({ status: 'pending' })

    Object.assign(shop, { price: '29.90', wechat: 'pays' })
    // The first payment is to be asked after while the second one is still on its way.
    shop.slow.checkouts = 35_000
    page.run.reset()
    // With `mayPay` false this returns the first payment's state, marked `isEarlier`, and the
    // 29.90 is not charged. With true, the second checkout runs for 35 seconds, and resuming the
    // first has to wait until it is through.
    const end = await page.pay()
    if (!mayPay) expect(end).toMatchObject({ status: 'pending', isEarlier: true })
    if (payments[0]) payments[0].status = 'succeeded'
    await passTime(clock, 60_000)
    expect(charged()).toEqual(charges)
    // Counts the first payment alone. The end of the second is what `pay` resolves to, so it must
    // not be reported here as well.
    expect(onResumed).toHaveBeenCalledTimes(1)
  })
})

test('a context that was renewed means a new price, and no checkout', async () => {
  const { payments, openPage } = startShop()
  const page = await openPage()
  const order = page.order()
  await page.readiness.refresh()
  expect(await page.run.pay(order)).toEqual({ kind: 'price_again' })
  expect(payments).toEqual([])
})

test('a context that was renewed during the checkout leaves no open payment, and the next press makes it', async () => {
  const { shop, clock, payments, openPage } = startShop()
  const page = await openPage()
  shop.slow.checkouts = 40_000
  const end = page.run.pay(page.order())
  await passTime(clock, 1000)
  // Falls one second into a checkout of 40 seconds. Its answer then belongs to a context that is
  // no longer current, and must not be launched.
  await page.readiness.refresh()
  await passTime(clock, 40_000)
  expect(await end).toEqual({ kind: 'price_again' })

  shop.slow.checkouts = 0
  expect(await page.pay()).toMatchObject({ status: 'success' })
  // Two checkouts, one payment: the second press is answered with the one that the first had made
  // but not launched.
  expect(payments).toHaveLength(1)
})

test('a new price opens no sheet that was closed meanwhile', async () => {
  const { shop, clock, openPage } = startShop()
  const page = await openPage()
  const order = page.order()
  Object.assign(shop, { price: '29.90', slow: { ...shop.slow, checkouts: 40_000 } })
  const end = page.run.pay(order)
  await passTime(clock, 35_000)
  // Closed at 35 seconds, before the checkout answers at 40. "price_again" would claim that the
  // sheet is back at its offer, so the end is "called_off" instead.
  page.run.reset()
  await passTime(clock, 10_000)
  expect(await end).toEqual({ kind: 'called_off' })
})

test('what the page no longer wants isn’t paid', async () => {
  const { payments, openPage } = startShop()
  const page = await openPage({ mayPay: async () => false })
  expect(await page.pay()).toEqual({ kind: 'called_off' })
  expect([page.stage(), payments]).toEqual(['method', []])
})

test('who closes the sheet while that is still being asked isn’t sent to WeChat', async () => {
  const { payments, openPage } = startShop()
  let answer = (_mayPay: boolean) => {}
  const mayPay = vi.fn(() => new Promise<boolean>(resolve => (answer = resolve)))
  const page = await openPage({ mayPay })
  const end = page.pay()
  // The reset has to come while `mayPay` is being asked, so wait for the call first. The later
  // answer is true, so it is the closed sheet that stops the purchase.
  await vi.waitFor(() => expect(mayPay).toHaveBeenCalled())
  page.run.reset()
  answer(true)
  expect(await end).toEqual({ kind: 'called_off' })
  expect(payments).toEqual([])
})

test('a checkout that takes longer than its sheet opens no WeChat, and blocks no other purchase', async () => {
  const { shop, clock, payments, openPage, charged } = startShop()
  const page = await openPage()
  shop.slow.checkouts = 40_000
  const end = page.run.pay(page.order())
  await passTime(clock, 30_000)
  page.run.stall()
  page.run.stall()
  page.run.reset()
  await passTime(clock, 10_000)
  expect(await end).toMatchObject({ kind: 'failed', isShown: false })
  expect([charged(), page.resumed()]).toEqual([[], 'none'])

  shop.slow.checkouts = 0
  // Another SKU, so this is a different purchase from the one whose checkout came too late. That
  // first payment stays "pending" at the shop and was not launched.
  const intent: PaymentIntent = { intentType: 'credit_pack_purchase', orgSkuId: 'other' }
  expect(await page.pay({ intent })).toMatchObject({ status: 'success' })
  expect(payments.map(({ status }) => status)).toEqual(['pending', 'succeeded'])
})

describe('goods that have to arrive', () => {
  test('end the payment; a late delivery doesn’t block the next purchase', async () => {
    const { openPage, charged } = startShop()
    const confirmPayment = vi.fn().mockResolvedValueOnce('pending').mockResolvedValue('success')
    // Without `isResumableScope`, `resume` returns at once. The late delivery can then be noticed
    // only by the next press.
    const page = await openPage({ confirmPayment, isResumableScope: undefined })
    expect(await page.pay()).toMatchObject({ status: 'pending' })
    expect([page.stage(), page.readiness.current().state]).toEqual(['manual', 'context_ready'])

    page.run.reset()
    expect(await page.pay()).toMatchObject({ status: 'success' })
    expect(charged()).toEqual(['19.90'])
    // The first call says "pending", which ends `pay` though the money is taken. The second press
    // asks again about that same payment and gets "success", so there is still one charge.
    expect(confirmPayment).toHaveBeenCalledTimes(2)
  })
})
