/*
 * Checks that a cancelled payment is stored, reported, and forgotten once the server has
 * acknowledged it or no longer knows the payment. The outbox works on the real observation store
 * over `localStorage`, with a fake report call and a fake clock, so a second outbox finds what the
 * first has left. A cancel is recorded only for a payment begun on this device, hence the calls of
 * `beginPayment`. Time is moved by hand, and `settled` then lets promises finish before anything
 * is counted.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeClock } from '@/shared/fakeClock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { OTHER_TX, presentation, TX } from '@/shared/payments/testing/samplePayment.ts'
import { paymentAttemptStorage } from '../attempts/PaymentAttemptDeps.ts'
import {
  bindPaymentAttemptCheckout,
  clearPaymentAttemptScope,
  getOrCreatePaymentAttempt,
} from '../attempts/paymentAttempts.ts'
import { createExplicitCancelOutbox } from './createExplicitCancelOutbox.ts'
import {
  acknowledgeExplicitCancel,
  pendingExplicitCancelIds,
  recordExplicitCancel,
  recordExplicitCancelObservation,
} from './explicitCancelObservations.ts'

const understood = { cancelReceiptAcknowledged: true }

/** The user has begun to pay, and the server has answered. */
function beginPayment(paymentTransactionId: string, orgSkuId = paymentTransactionId) {
  // A cancel names only the transaction, so the attempt must be bound to it to be found. The sku
  // defaults to the transaction id; two skus for one id give two attempts with the same
  // transaction.
  const deps = paymentAttemptStorage()
  const intent = { intentType: 'report_card_purchase', orgSkuId } as const
  const attempt = getOrCreatePaymentAttempt(deps, intent, 'fp')
  return bindPaymentAttemptCheckout(deps, intent, 'fp', attempt, { paymentTransactionId, presentation })
}

/** An outbox over this device's storage, as after a start of the app. */
function openOutbox() {
  const time = fakeClock()
  const report = vi.fn(async (_id: string): Promise<unknown> => understood)
  const onTransactionGone = vi.fn()
  const outbox = createExplicitCancelOutbox({
    store: {
      record: recordExplicitCancel,
      list: pendingExplicitCancelIds,
      acknowledge: acknowledgeExplicitCancel,
    },
    report,
    onTransactionGone,
    clock: time,
  })
  return { outbox, report, onTransactionGone, time }
}

/**
 * A real timer: the outbox's repeats hang on the fake clock, so this only lets waiting promise
 * callbacks run.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => localStorage.clear())

test('a cancel is stored at once, and forgotten when the server has understood', async () => {
  beginPayment(TX)
  const { outbox, report } = openOutbox()
  outbox.start()
  // Not awaited yet, because the record must be there before the report is answered.
  const delivered = outbox.enqueue(TX)
  expect(pendingExplicitCancelIds()).toEqual([TX])
  await expect(delivered).resolves.toBe(true)
  expect(report).toHaveBeenCalledWith(TX)
  expect(pendingExplicitCancelIds()).toEqual([])
})

test('a cancel from before the sign-in, or before the app closed, is reported later', async () => {
  beginPayment(TX)
  // This outbox was never started, so it stores the cancel without sending it and answers false.
  // The second one finds it in storage when it starts.
  await expect(openOutbox().outbox.enqueue(TX)).resolves.toBe(false)
  const { outbox, report } = openOutbox()
  outbox.start()
  await settled()
  expect(report).toHaveBeenCalledOnce()
  expect(pendingExplicitCancelIds()).toEqual([])
})

test.each([{ cancelReceiptAcknowledged: false }, { cancelReceiptAcknowledged: 'true' }, undefined])(
  'an answer like %o is no receipt',
  async answer => {
    beginPayment(TX)
    const { outbox, report, time } = openOutbox()
    // Only the first answer is unusable; the repeat gets a proper receipt. The string 'true' shows
    // that the flag must be a real boolean.
    report.mockResolvedValueOnce(answer)
    outbox.start()
    await expect(outbox.enqueue(TX)).resolves.toBe(false)
    time.advance(999)
    expect(report).toHaveBeenCalledOnce()
    time.advance(1)
    await settled()
    expect(pendingExplicitCancelIds()).toEqual([])
  },
)

test('a failing report is repeated after 1, 2, 5, 10 and then every 30 seconds', async () => {
  beginPayment(TX)
  const { outbox, report, time } = openOutbox()
  const startMs = time.now()
  const triedAfterMs: number[] = []
  report.mockImplementation(async () => {
    triedAfterMs.push(time.now() - startMs)
    throw new HttpError('http', 'down', { status: 500 })
  })
  outbox.start()
  await outbox.enqueue(TX)
  // Going second by second lets each failure plan its next repeat before more time passes.
  for (let second = 0; second < 80; second++) {
    time.advance(1000)
    await settled()
  }
  // The sums of the pauses: 1 s, + 2 = 3 s, + 5 = 8 s, + 10 = 18 s, + 30 = 48 s, + 30 = 78 s. The
  // next repeat is due at 108 s, after the loop's 80.
  expect(triedAfterMs).toEqual([0, 1000, 3000, 8000, 18_000, 48_000, 78_000])

  report.mockResolvedValue(understood)
  // From 80 s this reaches the repeat due at 108 s. Its success resets the series: the next
  // payment's failed report is repeated after one second, not thirty.
  time.advance(30_000)
  await settled()
  beginPayment(OTHER_TX)
  report.mockRejectedValueOnce(new HttpError('network', 'offline'))
  await outbox.enqueue(OTHER_TX)
  time.advance(1000)
  await settled()
  expect(pendingExplicitCancelIds()).toEqual([])
})

test('returning to the app reports at once, and leaves the series of repeats as it was', async () => {
  beginPayment(TX)
  const { outbox, report, time } = openOutbox()
  report.mockRejectedValue(new HttpError('network', 'offline'))
  outbox.start()
  await outbox.enqueue(TX)
  await outbox.flush()
  const reportsAfter = async (ms: number) => {
    time.advance(ms)
    await settled()
    return report.mock.calls.length
  }
  // Two reports went out before, from `enqueue` and from `flush`. The repeat planned by the first
  // still comes after 1000 ms and makes three. The next pause is 2000 ms, so 1999 add nothing and
  // one more makes four.
  expect([await reportsAfter(1000), await reportsAfter(1999), await reportsAfter(1)]).toEqual([3, 3, 4])
})

test('a payment that the server has forgotten is done, and mentioned once', async () => {
  beginPayment(TX)
  const { outbox, report, onTransactionGone, time } = openOutbox()
  report.mockRejectedValue(new HttpError('http', 'gone', { status: 404 }))
  outbox.start()
  // A 404 counts as delivered, so this resolves to true and no repeat follows.
  await expect(outbox.enqueue(TX)).resolves.toBe(true)
  time.advance(60_000)
  await settled()
  expect(report).toHaveBeenCalledOnce()
  expect(onTransactionGone).toHaveBeenCalledOnce()
})

test('cancels during a report go out together, right after it', async () => {
  for (const id of [TX, OTHER_TX]) beginPayment(id)
  const { outbox, report } = openOutbox()
  outbox.start()
  await outbox.flush()
  // The first id has no attempt here, yet it is reported. The other two arrive while that report
  // is under way and follow it without waiting for a repeat.
  const all = [outbox.enqueue('unknown to this device'), outbox.enqueue(TX), outbox.enqueue(OTHER_TX)]
  await expect(Promise.all(all)).resolves.toEqual([true, true, true])
  expect(report.mock.calls.flat()).toEqual(['unknown to this device', TX, OTHER_TX])
})

test('nothing is reported after the user has signed out', async () => {
  for (const id of [TX, OTHER_TX]) beginPayment(id)
  const { outbox, report, time } = openOutbox()
  report.mockImplementation(async () => {
    // The sign-out falls in the middle of the first report. Its failure must then neither plan a
    // repeat nor let the second payment go out.
    outbox.stop()
    throw new HttpError('network', 'offline')
  })
  outbox.start()
  await Promise.all([outbox.enqueue(TX), outbox.enqueue(OTHER_TX)])
  time.advance(60_000)
  await outbox.flush()
  expect(report).toHaveBeenCalledOnce()
  expect(pendingExplicitCancelIds()).toEqual([TX, OTHER_TX])

  report.mockResolvedValue(understood)
  // This payment has no attempt here, so while the outbox is stopped its cancel is neither sent
  // nor kept: the id is missing from the reports after the restart.
  await outbox.enqueue('of someone who has left')
  outbox.start()
  await settled()
  expect(pendingExplicitCancelIds()).toEqual([])
  expect(report.mock.calls.flat()).toEqual([TX, TX, OTHER_TX])
})

test('a sign-out also ends the repeats; the next sign-in begins their series anew', async () => {
  beginPayment(TX)
  const { outbox, report, time } = openOutbox()
  report.mockRejectedValue(new HttpError('network', 'offline'))
  outbox.start()
  await outbox.enqueue(TX)
  outbox.stop()
  time.advance(60_000)
  await settled()
  expect(report).toHaveBeenCalledTimes(1)

  outbox.start()
  await settled()
  time.advance(1000)
  await settled()
  // One report before the sign-out, one at the new start and one a second later. Had the old
  // series gone on, the last would have needed two seconds.
  expect(report).toHaveBeenCalledTimes(3)
})

test.each([
  { version: 2 },
  { observationType: 'timeout' },
  { rootIdempotencyKey: 'key' },
  { rootPaymentTransactionId: 'tx' },
  { scope: '' },
  { rootCreatedAtMs: null },
  { observedAtMs: null },
  { paymentFlowId: 'flow' },
])('a stored cancel with %o isn’t reported', change => {
  beginPayment(TX)
  recordExplicitCancel(TX)
  const key = `tavik:payment-attempt-explicit-cancel-observation:v1:${TX}`
  const stored = JSON.parse(localStorage.getItem(key) ?? '')
  // Shows that the record is valid as it stands, so that the change alone must be what hides it.
  expect(pendingExplicitCancelIds()).toEqual([TX])
  localStorage.setItem(key, JSON.stringify({ ...stored, ...change }))
  expect(pendingExplicitCancelIds()).toEqual([])
})

test('without storage there is nothing to tell, and nothing breaks', () => {
  // Even reading the `localStorage` property throws here, so each function must catch that and
  // give its empty answer.
  vi.spyOn(globalThis, 'localStorage', 'get').mockImplementation(() => {
    throw new Error('forbidden')
  })
  expect(recordExplicitCancel(TX)).toBeNull()
  expect(pendingExplicitCancelIds()).toEqual([])
  expect(acknowledgeExplicitCancel(TX)).toBe(false)
})

test('a cancel belongs to one payment: the first record stays, an unclear id gets none', () => {
  const deps = { ...paymentAttemptStorage(), clock: fakeClock() }
  beginPayment(TX)
  const first = recordExplicitCancelObservation(deps, TX)
  deps.clock.advance(1000)
  // The clock has moved on by a second, so an equal record is the first one and not a new one.
  // Spaces around the id don't matter.
  expect(recordExplicitCancelObservation(deps, ` ${TX} `)).toEqual(first)
  // The same transaction now belongs to a new attempt. The stored record is of the old one, so it
  // isn't returned for the new, but it stays pending.
  clearPaymentAttemptScope(deps, first?.scope ?? '')
  beginPayment(TX)
  expect(recordExplicitCancelObservation(deps, TX)).toBeNull()
  expect(pendingExplicitCancelIds()).toEqual([TX])
  // Two attempts hold the same transaction, so it is unclear which was cancelled and nothing is
  // recorded.
  beginPayment(OTHER_TX, 'a')
  beginPayment(OTHER_TX, 'b')
  expect(recordExplicitCancelObservation(deps, OTHER_TX)).toBeNull()
  expect(recordExplicitCancelObservation(deps, 'tx')).toBeNull()
})

test('a report that is taken back isn’t sent again, and has arrived or failed by then', async () => {
  beginPayment(TX)
  beginPayment(OTHER_TX)
  const { outbox, report, time } = openOutbox()
  let fail = (_error: Error) => {}
  // Keeps the first report open until the test calls `fail`.
  report.mockImplementationOnce(() => new Promise((_, reject) => (fail = reject)))
  outbox.start()
  void outbox.enqueue(TX)
  void outbox.enqueue(OTHER_TX)
  await settled()
  // This one still waits behind the open report, so it can be withdrawn at once.
  await outbox.withdraw(OTHER_TX)

  const isWithdrawn = vi.fn()
  const withdrawn = outbox.withdraw(TX).then(isWithdrawn)
  await settled()
  // TX is being reported, so its withdrawal waits for the end of that report. Although it then
  // fails, no repeat follows.
  expect(isWithdrawn).not.toHaveBeenCalled()
  fail(new HttpError('network', 'offline'))
  await withdrawn
  time.advance(60_000)
  await settled()
  expect(report).toHaveBeenCalledExactlyOnceWith(TX)
})
