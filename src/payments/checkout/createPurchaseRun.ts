import { clock as systemClock } from '@/shared/clock.ts'
import type { PaymentOutcome } from '@/shared/payments/paymentStatus.ts'
import { createStore } from '@/state/createStore.ts'
import { createPaymentPoll } from '../attempts/createPaymentPoll.ts'
import type { PaymentAttempt } from '../attempts/PaymentAttempt.ts'
import { type PaymentAttemptDeps, paymentAttemptStorage } from '../attempts/PaymentAttemptDeps.ts'
import { paymentAttemptScope } from '../attempts/paymentAttemptScope.ts'
import {
  type AnsweredAttempt,
  answeredPaymentAttempts,
  bindPaymentAttemptCheckout,
  getOrCreatePaymentAttempt,
  isPaymentAttemptStale,
  markPaymentAttemptCancelled,
  removeSettledPaymentAttempt,
  removeUnlaunchedPaymentAttempt,
} from '../attempts/paymentAttempts.ts'
import { resolvePaymentAttemptStatus } from '../attempts/resolvePaymentAttempt.ts'
import {
  type CashierEvent,
  type CashierStage,
  reduceCashierStage,
  stallCashierStage,
} from '../sheet/cashierStage.ts'
import type { PaymentResultStatus } from './PaymentResult.ts'
import type { PurchaseEnd, PurchaseRunOptions } from './PurchaseRunOptions.ts'
import { isPriceOutdated, type PurchaseOrder, payOrder } from './payOrder.ts'
import { PresentationDriftError } from './runCheckoutAttempt.ts'

export type PurchaseRun = ReturnType<typeof createPurchaseRun>

interface PurchaseState {
  stage: CashierStage
  isPaying: boolean
  /** How it stands with payments that were left open. "stale": for so long that asking again soon is no use. */
  resumed: 'none' | 'open' | 'stale'
}

/** One press on "pay". */
interface Payment {
  order: PurchaseOrder
  deps: PaymentAttemptDeps
  attempt?: PaymentAttempt
  paymentTransactionId?: string
}

/**
 * One core for everything that is sold. `pay` settles an earlier payment for the same thing, hands over to the
 * mini-program where that is asked, stores the attempt, launches the provider, and learns from the server how it
 * ended. `resume` finds payments whose end was left open, after a restart of the app, too.
 *
 * A page prices its offer, calls `pay` with the order, and shows `stage` in its `PaymentSheet`.
 */
export function createPurchaseRun(read: () => PurchaseRunOptions, clock = systemClock) {
  const usePurchase = createStore<PurchaseState>(
    () => ({ stage: 'method', isPaying: false, resumed: 'none' }),
    { name: 'purchaseRun' },
  )
  const { getState: current, setState: patch } = usePurchase
  const poll = createPaymentPoll(() => void resume(), clock)
  /** The last payment of this page. The sheet speaks of it until it begins anew. */
  let last: Payment | null = null
  let isResuming = false
  let isStopped = false

  const isShown = (payment: Payment | null) =>
    payment !== null && payment === last && current().stage !== 'method'

  function tell(payment: Payment | null, event: CashierEvent) {
    if (isShown(payment)) patch({ stage: reduceCashierStage(current().stage, event) })
  }

  const reset = () => patch({ stage: 'method' })

  async function statusOf({ paymentTransactionId, paymentFlowId }: AnsweredAttempt) {
    const getStatus = (id: string) => read().getStatus(id, { paymentFlowId })
    return (await resolvePaymentAttemptStatus({ getStatus }, paymentTransactionId)).status
  }

  const ownScope = ({ intent, previewFingerprint }: PurchaseOrder) =>
    paymentAttemptScope(intent, previewFingerprint)

  const earlierAttempts = ({ order, deps }: Payment) =>
    answeredPaymentAttempts(deps, scope => scope === ownScope(order) || read().isEarlierScope(scope, order))

  async function pay(order: PurchaseOrder): Promise<PurchaseEnd> {
    if (current().isPaying) return { kind: 'busy' }
    // Its storage is taken once: what this person pays must not land with the next one who signs in.
    const payment: Payment = { order, deps: (read().attemptDeps ?? paymentAttemptStorage)() }
    last = payment
    patch({ isPaying: true, stage: reduceCashierStage(current().stage, { type: 'pay' }) })
    try {
      const earlier = await settleEarlier(payment)
      if (earlier) return earlier
      const mayPay = (await read().mayPay?.(order)) ?? true
      // WeChat must not open for someone who has got tired of waiting.
      if (!mayPay || !isShown(payment)) return leave(payment, 'called_off')
      return await payHere(payment)
    } catch (error) {
      return await answerFailure(payment, error)
    } finally {
      patch({ isPaying: false })
    }
  }

  async function settleEarlier(payment: Payment): Promise<PurchaseEnd | null> {
    const { order, deps } = payment
    const { confirmPayment, mayPayBeside } = read()
    for (const attempt of earlierAttempts(payment)) {
      const status = await statusOf(attempt)
      const isSamePayment = attempt.scope === ownScope(order)
      if (status === 'success') {
        const end = await confirmPayment?.(attempt.paymentTransactionId, order)
        return conclude(payment, attempt, end ?? status)
      }
      // A cancel may reach the server late, and would close whatever is paid under the same key by then.
      if (status === 'fail' || attempt.isCancelled) removeSettledPaymentAttempt(deps, attempt)
      else if (!mayPayBeside({ isSamePayment }, order)) return conclude(payment, attempt, status)
    }
    return null
  }

  async function payHere(payment: Payment): Promise<PurchaseEnd> {
    const { order, deps } = payment
    const { intent, previewFingerprint, context } = order
    const { checkout, surfaceFallback, confirmPayment, onPaymentEvent } = read()
    const begun = getOrCreatePaymentAttempt(deps, intent, previewFingerprint, context.paymentFlowId)
    const { idempotencyKey, paymentFlowId } = begun
    payment.attempt = begun
    if (await surfaceFallback.execute(order.nextAction, intent, idempotencyKey))
      return leave(payment, 'handed_off')

    let attempt = begun
    const flow = paymentFlowId ? { paymentFlowId } : {}
    const { status } = await payOrder(
      { ...order, context: { ...context, ...flow } },
      {
        ...flow,
        idempotencyKey,
        checkout,
        onCheckout(answer) {
          // Stored, a payment that can't be made any more would stand in the way of the next.
          if (answer.clientLaunch && !isShown(payment)) throw new Error('payment sheet closed before launch')
          attempt = bindPaymentAttemptCheckout(deps, intent, previewFingerprint, begun, answer)
        },
        getStatus: id => read().getStatus(id, flow),
        confirmPayment: confirmPayment && (id => confirmPayment(id, order)),
        onAwaitingConfirmation: () => tell(payment, { type: 'awaiting_confirmation' }),
        onPaymentEvent,
        clock,
      },
    )
    return conclude(payment, attempt, status)
  }

  async function answerFailure(payment: Payment, error: unknown): Promise<PurchaseEnd> {
    const { attempt, order, deps } = payment
    if (isPriceOutdated(error)) {
      // The payment exists at the other price: with its key every further try would meet that again.
      if (attempt && error instanceof PresentationDriftError) removeUnlaunchedPaymentAttempt(deps, attempt)
      return leave(payment, 'price_again')
    }
    // It may have been paid, in this try or in one before it.
    const [open] = earlierAttempts(payment)
    if (open) return conclude(payment, open, open.isCancelled ? 'cancel' : 'pending')

    const { handle } = read().surfaceFallback
    if (await handle({ error }, order.intent, attempt?.idempotencyKey ?? ''))
      return leave(payment, 'handed_off')
    tell(payment, { type: 'error' })
    return { kind: 'failed', error, isShown: isShown(payment) && current().stage === 'fail' }
  }

  /** Nothing was paid here: the sheet is back at its offer. */
  function leave(payment: Payment, kind: 'price_again' | 'handed_off' | 'called_off'): PurchaseEnd {
    if (isShown(payment)) reset()
    return { kind }
  }

  function conclude(payment: Payment, attempt: PaymentAttempt, status: PaymentResultStatus): PurchaseEnd {
    const { confirmPayment, isResumableScope } = read()
    payment.paymentTransactionId = attempt.paymentTransactionId
    if (status === 'pending' || status === 'redirect') {
      tell(payment, { type: confirmPayment ? 'accepted' : 'awaiting_confirmation' })
      if (isResumableScope?.(attempt.scope)) patch({ resumed: 'open' })
      poll.schedule(attempt.paymentTransactionId)
    } else {
      tell(payment, { type: 'result', status })
      if (status === 'cancel') markPaymentAttemptCancelled(payment.deps, attempt)
      else removeSettledPaymentAttempt(payment.deps, attempt)
    }
    // The page sells nothing more until its user has seen the success: here they can't.
    if (status === 'success' && !isShown(payment)) payment.order.launcher.settleServerTruth('failed')
    const isEarlier = attempt.scope !== ownScope(payment.order)
    return { kind: 'ended', status, attempt, isEarlier, isShown: isShown(payment) }
  }

  async function resume() {
    const { isResumableScope, isHidden, attemptDeps = paymentAttemptStorage } = read()
    if (!isResumableScope || isHidden || isStopped || isResuming || current().isPaying) return
    isResuming = true
    try {
      const deps = attemptDeps()
      const attempts = answeredPaymentAttempts(deps, isResumableScope)
      const isAnyOpen = attempts.some(({ isCancelled }) => !isCancelled)
      if (isAnyOpen && current().resumed === 'none') patch({ resumed: 'open' })
      const states: PurchaseState['resumed'][] = []
      for (const attempt of attempts) states.push(await takeUp(attempt, deps))
      const open = attempts[states.indexOf('open')]
      if (open) poll.schedule(open.paymentTransactionId)
      patch({ resumed: open ? 'open' : states.includes('stale') ? 'stale' : 'none' })
    } finally {
      isResuming = false
    }
  }

  async function takeUp(
    attempt: AnsweredAttempt,
    deps: PaymentAttemptDeps,
  ): Promise<PurchaseState['resumed']> {
    const { confirmResumed, onResumed, onResumeEvent } = read()
    onResumeEvent?.({ outcome: 'started', attempt })
    let error: unknown
    let status: PaymentOutcome = 'pending'
    try {
      status = await statusOf(attempt)
      if (status === 'success' && confirmResumed) status = await confirmResumed(attempt)
    } catch (reason) {
      error = reason
    }
    // A payment that began meanwhile has page and sheet for itself; this one is found again.
    if (isStopped || current().isPaying) return 'none'
    // Only that it was paid after all would be news.
    if (attempt.isCancelled && status !== 'success') {
      if (status === 'fail') removeSettledPaymentAttempt(deps, attempt)
      return 'none'
    }

    const payment = last?.paymentTransactionId === attempt.paymentTransactionId ? last : null
    tell(payment, { type: 'result', status })
    if (status === 'pending') {
      const isStale = isPaymentAttemptStale(deps, attempt)
      if (error) onResumeEvent?.({ outcome: 'failed', attempt, error })
      else {
        onResumeEvent?.({
          outcome: 'pending',
          attempt,
          ...(isStale && { reasonCode: 'recovery_stale_pending' }),
        })
      }
      // Who couldn't be asked must be asked again, however old the payment is.
      return isStale && !error ? 'stale' : 'open'
    }

    // Another page of the app may have been quicker, and told the user.
    const isNews = removeSettledPaymentAttempt(deps, attempt)
    onResumeEvent?.({ outcome: status === 'success' ? 'succeeded' : 'failed', attempt })
    // A page that shows no success must go on selling.
    const isSuccessShown = isShown(payment) && status === 'success'
    payment?.order.launcher.settleServerTruth(isSuccessShown ? 'success' : 'failed')
    if (isNews) onResumed?.({ status, attempt, isShown: isShown(payment) })
    return 'none'
  }

  return {
    usePurchase,
    pay,
    resume,
    /** The sheet was closed, or begins anew. A payment that still runs goes on unseen. */
    reset,
    retry: () => patch({ stage: reduceCashierStage(current().stage, { type: 'retry' }) }),
    stall: () => patch({ stage: stallCashierStage(current().stage) }),
    start() {
      isStopped = false
      void resume()
    },
    /** The page is closed, and its sheet with it. */
    stop() {
      isStopped = true
      poll.stop()
      reset()
    },
  }
}
