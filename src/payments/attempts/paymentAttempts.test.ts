/*
 * Follows a payment attempt through its life in `localStorage`: begun with a key, bound to the
 * server's transaction, then looked up, resolved and forgotten. `begin` and `bind` bring an
 * attempt to one of the first two stages, and the fake clock lets it age. Much of it guards one
 * rule: a purchase whose end is unknown keeps its key, so that it isn't paid twice. Some tests
 * change the stored record directly, to stand for damage or for a later version.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { type FakeClock, fakeClock } from '@/shared/fakeClock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PaymentTransactionStatus } from '@/shared/payments/paymentStatus.ts'
import { OTHER_TX, presentation, TX } from '@/shared/payments/testing/samplePayment.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { type PaymentAttemptDeps, paymentAttemptStorage } from './PaymentAttemptDeps.ts'
import { paymentAttemptScope } from './paymentAttemptScope.ts'
import {
  bindPaymentAttemptCheckout,
  bindPaymentAttemptHandoff,
  clearPaymentAttemptForIntent,
  findLatestPaymentAttempt,
  getOrCreatePaymentAttempt,
  isPaymentAttemptStale,
  markPaymentAttemptHandedOff,
  paymentIdempotencyKey,
  storedPaymentAttempts,
} from './paymentAttempts.ts'
import { resolveLatestPaymentAttempt, resolvePaymentAttemptStatus } from './resolvePaymentAttempt.ts'

const MINUTE = 60_000
const card: PaymentIntent = { intentType: 'report_card_purchase', orgSkuId: 'card-1' }
const pack: PaymentIntent = { intentType: 'credit_pack_purchase', orgSkuId: 'pack-1', purchaseQuantity: 3 }
const flowId = 'a1'.repeat(16)
/**
 * The prefix without an owner, then the scope. The `-` holds the place of the absent
 * `businessReference`, and `fp` is the route suffix that `begin` passes.
 */
const cardKey = 'tavik:payment-attempt:report_card_purchase:card-1:-:fp'

let time: FakeClock
let deps: PaymentAttemptDeps

beforeEach(() => {
  localStorage.clear()
  time = fakeClock()
  deps = { storage: localStorage, crypto, clock: time }
})

/**
 * Reads `deps` at the time of the call, so a test can put other storage or no crypto in its place
 * first.
 */
const begin = (intent: PaymentIntent = card, paymentFlowId?: string) =>
  getOrCreatePaymentAttempt(deps, intent, 'fp', paymentFlowId)
/**
 * Begins first, because an answer can be bound only to an attempt that is stored under the same
 * scope.
 */
const bind = (intent: PaymentIntent = card, paymentTransactionId = TX) =>
  bindPaymentAttemptCheckout(deps, intent, 'fp', begin(intent), { paymentTransactionId, presentation })

// The quantity of 3 in `pack` leaves no trace in its scope, so another quantity of the same pack
// shares the attempt. An absent `targetOrgSkuId` shows as `-`.
test.each<{ intent: PaymentIntent; scope: string }>([
  { intent: pack, scope: 'credit_pack_purchase:pack-1:fp' },
  { intent: { ...card, businessReference: 'r1' }, scope: 'report_card_purchase:card-1:r1:fp' },
  {
    intent: { intentType: 'subscription_start', orgSkuId: 's', purchaseMode: 'one_time' },
    scope: 'subscription_start:s:one_time:fp',
  },
  {
    intent: { intentType: 'subscription_manual_renewal', subscriptionId: 'm', purchaseMode: 'auto_renew' },
    scope: 'subscription_manual_renewal:m:-:auto_renew:fp',
  },
])('what is bought is remembered as $scope', ({ intent, scope }) => {
  expect(paymentAttemptScope(intent, 'fp')).toBe(scope)
})

describe('the key of a checkout', () => {
  test('stays the same for half an hour, then is a new one', () => {
    const { idempotencyKey } = begin()
    expect(idempotencyKey).toMatch(/^[0-9a-f]{64}$/)
    // The limit itself still counts as young: at exactly 30 minutes the key is kept, one
    // millisecond later it is replaced. The use in between doesn't prolong its life.
    time.advance(30 * MINUTE)
    expect(begin().idempotencyKey).toBe(idempotencyKey)
    time.advance(1)
    expect(begin().idempotencyKey).not.toBe(idempotencyKey)
  })

  test('stays for good once the server has answered', () => {
    const { idempotencyKey } = bind()
    // Once a transaction is bound, age no longer matters, even after a day. It takes an explicit
    // clearing to get a new key.
    time.advance(24 * 60 * MINUTE)
    expect(begin()).toMatchObject({ idempotencyKey, paymentTransactionId: TX, presentation })
    clearPaymentAttemptForIntent(deps, card, 'fp')
    expect(begin().idempotencyKey).not.toBe(idempotencyKey)
  })

  test('differs for a hand-off of the same purchase', () => {
    // Without a route suffix the key belongs to the hand-off, which has a scope of its own; with
    // `fp` it is the one that `begin` finds.
    expect(paymentIdempotencyKey(deps, card)).not.toBe(begin().idempotencyKey)
    expect(paymentIdempotencyKey(deps, card, 'fp')).toBe(begin().idempotencyKey)
  })

  test('is never made from ordinary random numbers', () => {
    deps = { storage: localStorage }
    expect(begin).toThrow('secure crypto is required for payment idempotency key')
    // The failure comes before anything is written, so no attempt without a sound key is left
    // behind.
    expect(localStorage).toHaveLength(0)
  })
})

test('an attempt takes over the first sound flow id and keeps what it doesn’t know', () => {
  // `A1` is no valid flow id and must not take the place that the first valid one fills. That one
  // is accepted with spaces around it, and `b2…` comes too late to replace it.
  begin(card, 'A1')
  const stored = JSON.parse(localStorage.getItem(cardKey) ?? '')
  // Stands for a field from a later version. It has to survive when the record is written again
  // with the flow id.
  localStorage.setItem(cardKey, JSON.stringify({ ...stored, later: 1 }))
  expect(begin(card, ` ${flowId} `).paymentFlowId).toBe(flowId)
  expect(begin(card, 'b2'.repeat(16)).paymentFlowId).toBe(flowId)
  expect(JSON.parse(localStorage.getItem(cardKey) ?? '')).toEqual({
    ...stored,
    later: 1,
    paymentFlowId: flowId,
  })
})

test('two people on one phone never see each other’s payments', () => {
  const inStorageOf = (humanId: string | null) => {
    useSessionStore.setState({ humanId })
    deps = paymentAttemptStorage()
    return findLatestPaymentAttempt(deps, () => true)?.paymentTransactionId
  }
  // From a start at which nobody knew yet who is signed in.
  inStorageOf(null)
  // Stored without an owner. The next sign-in, here `a`, adopts the record and removes the
  // original, which is why `b` finds nothing afterwards.
  bind()
  expect(inStorageOf('a')).toBe(TX)
  expect(inStorageOf('b')).toBeUndefined()
  bind(card, OTHER_TX)
  // Both bought the same card, yet each finds their own transaction. Owned keys such as
  // `tavik:payment-attempt@a:…` begin with the unowned prefix too, so the lookup with nobody
  // signed in must not take them for its own.
  expect([inStorageOf('a'), inStorageOf('b'), inStorageOf(null)]).toEqual([TX, OTHER_TX, undefined])
  // The session store outlives the test, unlike `deps`, which `beforeEach` makes anew.
  useSessionStore.setState({ humanId: null })
})

// Each change spoils one field of a record that is otherwise valid, and that is enough to discard
// the whole record. The short key, for instance, has 63 of the 64 hex digits.
test.each([
  { name: 'another version', change: { version: 2 } },
  { name: 'a short key', change: { idempotencyKey: 'a'.repeat(63) } },
  { name: 'a flow id in capitals', change: { paymentFlowId: flowId.toUpperCase() } },
  { name: 'an unknown channel', change: { presentation: { ...presentation, channelText: '支付' } } },
  { name: 'a foreign transaction', change: { paymentTransactionId: 'tx' } },
])('a record with $name reads as absent', ({ change }) => {
  bind()
  const stored = JSON.parse(localStorage.getItem(cardKey) ?? '')
  localStorage.setItem(cardKey, JSON.stringify({ ...stored, ...change }))
  expect(findLatestPaymentAttempt(deps, () => true)).toBeNull()
})

test.each([
  { name: 'a foreign transaction id', answer: { paymentTransactionId: TX.slice(1), presentation } },
  { name: 'no presentation', answer: { paymentTransactionId: TX } },
])('an answer with $name isn’t kept', ({ answer }) => {
  const attempt = begin()
  expect(() => bindPaymentAttemptCheckout(deps, card, 'fp', attempt, answer)).toThrow('checkout response')
  // The refused answer leaves the attempt as it was, so another try goes out with the same key.
  expect(begin()).toEqual(attempt)
})

test('an answer finds no attempt where another tab has begun anew', () => {
  const attempt = begin()
  const answer = { paymentTransactionId: TX, presentation }
  // The attempt was begun for the card, so it can't be bound under the scope of the pack.
  expect(() => bindPaymentAttemptCheckout(deps, pack, 'fp', attempt, answer)).toThrow('scope mismatch')
  // Does what another tab would: the scope is the same, but a new key is stored there. The answer
  // to the old key must not be bound to it.
  clearPaymentAttemptForIntent(deps, card, 'fp')
  begin()
  expect(() => bindPaymentAttemptCheckout(deps, card, 'fp', attempt, answer)).toThrow(
    'payment attempt changed before redirect',
  )
})

test('the newest attempt is found, unanswered ones only while they are young', () => {
  bind(pack)
  time.advance(MINUTE)
  const young = begin()
  expect(findLatestPaymentAttempt(deps, () => true)).toEqual(young)
  expect(isPaymentAttemptStale(deps, young)).toBe(false)
  // The card's attempt is now 31 minutes old and unanswered, so it drops out. The pack's is 32
  // minutes old but has a transaction, and is found again.
  time.advance(31 * MINUTE)
  expect(findLatestPaymentAttempt(deps, () => true)?.paymentTransactionId).toBe(TX)
  expect(isPaymentAttemptStale(deps, young)).toBe(true)
})

describe('a page that is shown again', () => {
  // `getStatus` stands for the server: it gives the answer, or throws it if it is an error.
  const answers = (answer: Partial<PaymentTransactionStatus> | Error) => ({
    ...deps,
    getStatus: vi.fn(async () => {
      if (answer instanceof Error) throw answer
      return answer as PaymentTransactionStatus
    }),
  })
  // The beginning of a scope. It matches attempts for any report card, but not the one for the
  // pack.
  const scopes = ['report_card_purchase:']

  test('forgets a payment once it is settled, and only that one', async () => {
    bind(pack, OTHER_TX)
    const attempt = bind()
    // `closed` doesn't settle the payment: the result is pending and the attempt stays, so the
    // next call can still find it.
    const pending = await resolveLatestPaymentAttempt(answers({ status: 'closed' }), scopes)
    expect(pending).toEqual({ attempt, result: { status: 'pending', paymentTransactionId: TX } })
    const settled = await resolveLatestPaymentAttempt(answers({ status: 'succeeded' }), scopes)
    expect(settled?.result.status).toBe('success')
    expect(await resolveLatestPaymentAttempt(answers({}), scopes)).toBeNull()
    expect(findLatestPaymentAttempt(deps, () => true)?.paymentTransactionId).toBe(OTHER_TX)
  })

  test('leaves a new attempt alone that began while it asked', async () => {
    bind()
    const failed = answers({ status: 'failed', attemptDisposition: 'release' })
    // Not awaited yet: the answer arrives only after the lines below have put a new attempt in the
    // same scope. The release is meant for the old key and must leave the new one alone.
    const resolving = resolveLatestPaymentAttempt(failed, scopes)
    clearPaymentAttemptForIntent(deps, card, 'fp')
    const next = begin()
    await resolving
    expect(begin()).toEqual(next)
  })

  test('goes on to follow who can try again in the mini-program', async () => {
    const attempt = begin()
    const handoff = { handoffId: 'handoff', expiresAt: '2099-01-01T00:00:00Z' }
    // The hand-off is recorded before the transaction is bound. With it, a failed payment isn't
    // forgotten: the record stays, and its transaction is kept as `failedTransactionId`, so that a
    // new try can be followed.
    markPaymentAttemptHandedOff(deps, attempt.idempotencyKey, handoff)
    bindPaymentAttemptHandoff(deps, attempt, { paymentTransactionId: TX })
    await resolveLatestPaymentAttempt(answers({ status: 'failed', attemptDisposition: 'release' }), scopes)
    expect(storedPaymentAttempts(deps)).toMatchObject([{ handoff, failedTransactionId: TX }])
  })

  test('takes a payment that the server doesn’t know for failed, but no other trouble', async () => {
    // Neither trouble says anything about the payment, so the same error is passed on instead of a
    // result. Taking it for a failure could lead to a second payment.
    const troubles = [new HttpError('network', 'offline'), new HttpError('http', 'busy', { status: 503 })]
    for (const trouble of troubles) {
      await expect(resolvePaymentAttemptStatus(answers(trouble), TX)).rejects.toBe(trouble)
    }
    const gone = answers(new HttpError('http', 'gone', { status: 404 }))
    await expect(resolvePaymentAttemptStatus(gone, TX)).resolves.toMatchObject({ status: 'fail' })
    const unasked = answers({})
    // `tx` doesn't have the form of a transaction id, so it counts as failed without a question to
    // the server.
    await expect(resolvePaymentAttemptStatus(unasked, 'tx')).resolves.toMatchObject({ status: 'fail' })
    expect(unasked.getStatus).not.toHaveBeenCalled()
  })
})
