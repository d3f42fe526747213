/*
 * Plays whole purchases that move to the mini-program, with a simulated shop and a clock the tests
 * move by hand. `payThere` makes a payment inside a hand-off, `visits` lists the hand-offs that
 * were opened, and `resume` stands for the user coming back. Pages of one shop share
 * `localStorage`, so a second page sees the attempts of the first. Most tests hold that one order
 * isn't paid twice and that an outcome is told once.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { sleep } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { storedPaymentAttempts } from '../attempts/paymentAttempts.ts'
import { passTime } from '../testing/passTime.ts'
import { startShop } from '../testing/startShop.ts'

beforeEach(() => localStorage.clear())

/**
 * Reads the attempts straight from storage, independent of what a page shows.
 */
const stored = () => storedPaymentAttempts({ storage: localStorage })

test('what goes on in the mini-program is found, also for who comes back at once', async () => {
  const { shop, clock, visits, payThere, openPage } = startShop()
  const page = await openPage()
  // The hand-off takes 3000 ms to answer, but the user pays and returns at 1000. The payment must
  // still be found after that early return, and the mini-program opened just once.
  shop.slow.handoffs = 3000
  const end = page.run.pay(page.order({ nextAction: { type: 'mini_program_handoff' } }))
  await passTime(clock, 1000)
  payThere('handoff-0')
  void page.run.resume()
  await passTime(clock, 6000)
  expect(await end).toEqual({ kind: 'handed_off' })
  expect([page.stage(), page.resumed(), visits]).toEqual(['method', 'open', ['handoff-0']])
})

test('the mini-program is paid once: until that has arrived nothing else is sold, here or there', async () => {
  const { clock, visits, payments, payThere, openPage } = startShop()
  const killed = await openPage()
  expect(await killed.handOff()).toEqual({ kind: 'handed_off' })
  // The first page ends without having heard of any payment. What the next page knows comes from
  // storage and the server.
  killed.run.stop()
  await passTime(clock, 10 * 60_000)
  const payment = payThere('handoff-0')

  const onResumed = vi.fn()
  const page = await openPage({ onResumed })
  expect(page.resumed()).toBe('open')
  const inTheWay = { kind: 'ended', status: 'pending', isEarlier: true }
  // Both ways of selling are tried, in the mini-program and here. `isEarlier` marks the payment in
  // the way as one from before this order, and neither list grows.
  expect(await page.handOff('other')).toMatchObject(inTheWay)
  expect(await page.run.pay(page.order())).toMatchObject(inTheWay)
  expect([visits, payments]).toEqual([['handoff-0'], [payment]])
  // The sheet is reset before the payment succeeds, which is why the outcome arrives with
  // `isShown: false`.
  page.run.reset()

  payment.status = 'succeeded'
  await passTime(clock, 60_000)
  expect(onResumed).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ status: 'success', isShown: false }),
  )
  expect([page.resumed(), stored()]).toEqual(['none', []])
  // With the old attempt settled and gone from storage, the same order gets a new hand-off.
  await page.handOff()
  expect(visits).toEqual(['handoff-0', 'handoff-1'])
})

test('the mini-program is asked again for someone who comes back before it has answered, and nothing is told twice', async () => {
  const { shop, clock, visits, payThere, openPage } = startShop()
  const onResumed = vi.fn()
  const page = await openPage({ onResumed })
  await page.handOff()
  shop.slow.handoffs = 3000
  // The first return comes before the payment exists, the second after it but while the first
  // question is still unanswered. The 6000 ms leave room for two answers of 3000 each, and the
  // second has to find the payment.
  void page.run.resume()
  const payment = payThere('handoff-0')
  void page.run.resume()
  await passTime(clock, 6000)
  expect(page.resumed()).toBe('open')

  shop.slow.handoffs = 0
  shop.slow.statuses = 3000
  void page.run.resume()
  await passTime(clock, 1000)
  // The new order arrives 1000 ms into a status request of 3000. Both want the same outcome, yet
  // `onResumed` may be called only once at the end.
  const end = page.handOff('other')
  await passTime(clock, 10_000)
  expect(await end).toMatchObject({ status: 'pending' })
  expect(page.resumed()).toBe('open')
  payment.status = 'succeeded'
  await passTime(clock, 60_000)
  expect([onResumed.mock.calls.length, visits.length]).toEqual([1, 1])
})

test('the mini-program doesn’t take a payment beside one that is open here', async () => {
  const { shop, visits, openPage } = startShop()
  const page = await openPage()
  // WeChat does nothing, so the payment made here stays open and blocks the hand-off of another
  // order.
  shop.wechat = 'does nothing'
  await page.pay()
  expect(await page.handOff('other')).toMatchObject({ kind: 'ended', status: 'pending' })
  expect(visits).toEqual([])
})

test('the mini-program can be left unpaid for another choice; what is paid there after all is told', async () => {
  const { visits, payThere, openPage } = startShop()
  const onResumed = vi.fn()
  const page = await openPage({ onResumed })
  await page.handOff()
  await page.run.resume()
  // Nothing was paid there, so the return leaves nothing in the way. The same order then reopens
  // `handoff-0`, while another order gets `handoff-1`.
  expect(page.resumed()).toBe('none')
  await page.handOff()
  await page.handOff('other')
  expect(visits).toEqual(['handoff-0', 'handoff-0', 'handoff-1'])

  // The first hand-off is still followed after a second has been opened, so a late payment in it
  // isn't lost.
  payThere('handoff-0').status = 'succeeded'
  await page.run.resume()
  expect(onResumed).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ status: 'success' }))
})

test('the mini-program sells again what was cancelled there, and whoever tries twice there is followed', async () => {
  const { visits, payThere, openPage } = startShop()
  const page = await openPage()
  await page.handOff()
  const cancelled = payThere('handoff-0')
  await page.run.resume()
  cancelled.status = 'closed'
  // A second payment within the same hand-off. The first one being closed isn't enough to sell
  // again: the order stays pending until this one is closed too, and only then is `handoff-1`
  // opened.
  const second = payThere('handoff-0')
  expect(await page.handOff()).toMatchObject({ status: 'pending' })
  second.status = 'closed'
  expect(await page.handOff()).toEqual({ kind: 'handed_off' })
  expect(visits).toEqual(['handoff-0', 'handoff-1'])
})

test('the mini-program follows who tries again there after a payment that failed: nothing else is sold meanwhile', async () => {
  const { clock, visits, payments, payThere, openPage } = startShop()
  const onResumed = vi.fn()
  const page = await openPage({ onResumed })
  await page.handOff()
  payThere('handoff-0').status = 'closed'
  await page.run.resume()
  // The second return finds the same failure and must not tell it again.
  await page.run.resume()
  expect(onResumed.mock.calls).toEqual([[expect.objectContaining({ status: 'fail' })]])

  const second = payThere('handoff-0')
  expect(await page.handOff('other')).toMatchObject({ kind: 'ended', status: 'pending' })
  expect(await page.pay()).toMatchObject({ kind: 'ended', status: 'pending' })
  // Both payments were made inside `handoff-0`; the two refused orders added neither a visit nor a
  // payment.
  expect([visits.length, payments.length]).toEqual([1, 2])
  page.run.reset()
  second.status = 'succeeded'
  await page.run.resume()
  expect(onResumed).toHaveBeenLastCalledWith(expect.objectContaining({ status: 'success' }))

  await page.handOff()
  payThere('handoff-1').status = 'closed'
  await page.run.resume()
  // A hand-off whose payment failed is followed for a while, since the user may try again there,
  // but not for good: after 61 minutes nothing is left in storage.
  await passTime(clock, 61 * 60_000)
  await page.run.resume()
  expect(stored()).toEqual([])
})

test('the mini-program isn’t opened by a checkout that is refused after its sheet was closed', async () => {
  const { clock, visits, openPage } = startShop()
  const refusal = Object.assign(new Error(), { code: 'PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED' })
  // The refusal that would send the user to the mini-program comes after 40 seconds. The first
  // order waits for it and is handed off; the second has its sheet closed at 30 seconds, so the
  // same refusal ends as a failure that isn't shown.
  const checkout = () => sleep(40_000, clock).then(() => Promise.reject(refusal))
  const page = await openPage({ checkout })
  expect(await page.pay()).toEqual({ kind: 'handed_off' })
  const end = page.run.pay(page.order())
  await passTime(clock, 30_000)
  page.run.reset()
  await passTime(clock, 10_000)
  expect(await end).toMatchObject({ kind: 'failed', isShown: false })
  expect(visits).toHaveLength(1)
})

test('the mini-program opens once, for what was ordered last, however slow the server is', async () => {
  const { shop, clock, visits, openPage } = startShop()
  const page = await openPage()
  shop.slow.handoffs = 5000
  let wanted = 'first'
  // Each order asks at the moment of opening whether it is still the wanted one.
  const order = (sku: string) => page.handOff(sku, () => wanted === sku)
  const first = order('first')
  await passTime(clock, 4000)
  wanted = 'last'
  const last = order('last')
  // The same order again, while its first request is still running, is turned away as busy.
  expect(await order('last')).toEqual({ kind: 'busy' })
  await passTime(clock, 10_000)
  expect([await first, await last]).toEqual([{ kind: 'called_off' }, { kind: 'handed_off' }])
  // `handoff-0` was created for the first order, but its answer came at 5000 ms, after the choice
  // had changed at 4000. So only the second hand-off is opened.
  expect(visits).toEqual(['handoff-1'])
})

test('the mini-program stays closed for a sheet that was closed while it was asked', async () => {
  const { shop, clock, visits, payments, openPage } = startShop()
  const page = await openPage()
  shop.slow.handoffs = 40_000
  const end = page.run.pay(page.order({ nextAction: { type: 'mini_program_handoff' } }))
  // The sheet is closed at 35 seconds and the hand-off is ready at 40, so the result is called off
  // with nothing opened or paid.
  await passTime(clock, 35_000)
  page.run.reset()
  await passTime(clock, 10_000)
  expect(await end).toEqual({ kind: 'called_off' })
  expect([visits, payments]).toEqual([[], []])
})

test('the mini-program isn’t opened for what was paid there already, nor while nobody can tell', async () => {
  const { shop, clock, visits, payThere, openPage } = startShop()
  const onResumed = vi.fn()
  const page = await openPage({ onResumed })
  await page.handOff()
  payThere('handoff-0').status = 'succeeded'
  // One answer gets lost. While the state of the earlier hand-off is unknown the new order fails;
  // the next try learns that it was paid and reports that success instead of opening anything.
  shop.lost.handoffs = 1
  expect(await page.handOff('other')).toMatchObject({ kind: 'failed' })
  expect(await page.handOff('other')).toMatchObject({ status: 'success', isShown: false })
  expect(visits).toHaveLength(1)

  await page.handOff()
  payThere('handoff-1').status = 'succeeded'
  shop.lost.handoffs = 1
  await page.run.resume()
  expect(onResumed).not.toHaveBeenCalled()
  // Nobody returns a second time here: the lost question is repeated without help within 2000 ms,
  // and the outcome is told once.
  await passTime(clock, 2000)
  expect(onResumed).toHaveBeenCalledTimes(1)
})

test('the mini-program doesn’t open for someone who has left the page, and forgets what has expired', async () => {
  const { shop, clock, handoffs, visits, openPage } = startShop()
  const page = await openPage()
  await page.handOff()
  shop.slow.handoffs = 5000
  const end = page.handOff()
  // The page stops while the server is still busy with the hand-off, so its answer finds nobody to
  // open WeChat for.
  page.run.stop()
  await passTime(clock, 5000)
  expect(await end).toEqual({ kind: 'called_off' })

  shop.slow.handoffs = 0
  // Once the server calls the old hand-off expired, the same order gets a new one instead of
  // reopening `handoff-0`.
  for (const handoff of handoffs) handoff.status = 'expired'
  await (await openPage()).handOff()
  expect(visits).toEqual(['handoff-0', 'handoff-1'])
})

test.each([
  { trouble: 'the line is lost', end: 'failed' },
  { trouble: 'the server is in trouble', status: 500, end: 'failed' },
  // Nobody is locked out by one that can't be asked after any more.
  { trouble: 'the server refuses to tell', status: 403, end: 'handed_off' },
])('after half an hour in the mini-program, when $trouble: $end', async ({ status, end }) => {
  const { clock, visits, payThere, openPage } = startShop()
  const left = await openPage()
  await left.handOff()
  payThere('handoff-0').status = 'succeeded'
  left.run.stop()
  await passTime(clock, 31 * 60_000)

  const error = new HttpError(status ? 'http' : 'network', '', { status })
  // The payment did succeed, but this page can't learn it. A lost line or a 500 may pass, so the
  // order fails and visits stay at 1; a 403 lets the new order through, which makes 2.
  const page = await openPage({ getHandoffStatus: () => Promise.reject(error) })
  expect(await page.handOff('other')).toMatchObject({ kind: end })
  expect(visits).toHaveLength(end === 'failed' ? 1 : 2)
})
