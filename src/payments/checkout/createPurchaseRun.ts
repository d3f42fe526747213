import { clock as systemClock } from '@/shared/clock.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PaymentOutcome } from '@/shared/payments/paymentStatus.ts'
import { createStore } from '@/state/createStore.ts'
import type { PaymentAttempt } from '../attempts/PaymentAttempt.ts'
import type { PaymentAttemptDeps } from '../attempts/PaymentAttemptDeps.ts'
import { paymentAttemptScope } from '../attempts/paymentAttemptScope.ts'
import {
  type AnsweredAttempt,
  answeredPaymentAttempts,
  bindPaymentAttemptCheckout,
  getOrCreatePaymentAttempt,
  markPaymentAttemptCancelled,
  paymentIdempotencyKey,
  removeUnlaunchedPaymentAttempt,
  settlePaymentAttempt,
} from '../attempts/paymentAttempts.ts'
import { readAttemptStatus } from '../attempts/resolvePaymentAttempt.ts'
import { followHandoffs } from '../handoff/followHandoffs.ts'
import {
  type CashierEvent,
  type CashierStage,
  reduceCashierStage,
  stallCashierStage,
} from '../sheet/cashierStage.ts'
import { createOpenPayments } from './createOpenPayments.ts'
import type { PaymentLauncher } from './PaymentLauncher.ts'
import type { PaymentResultStatus } from './PaymentResult.ts'
import type { PurchaseEnd, PurchaseRunOptions } from './PurchaseRunOptions.ts'
import { ContextRotatedError, isPriceOutdated, type PurchaseOrder, payOrder } from './payOrder.ts'
import { PresentationDriftError } from './runCheckoutAttempt.ts'

export type PurchaseRun = ReturnType<typeof createPurchaseRun>

interface PurchaseState {
  stage: CashierStage
  isPaying: boolean
}

/** One press on "pay", or one order for the mini-program. */
interface Payment {
  deps: PaymentAttemptDeps
  /** Of its own attempt: one from before may be gone on with. */
  scope?: string
  /** Whether an order for the mini-program still counts. */
  isWanted?(): boolean
  launcher?: PaymentLauncher
  attempt?: PaymentAttempt
  paymentTransactionId?: string
}

/**
 * One core for everything that is sold. From the tap on 开通 to "paid":
 *
 * 1. `useSale` has the page's order priced, and `PaymentSheet` shows it. What has no price here goes to `handOff`.
 * 2. 立即支付 calls `pay`. An earlier payment that may still be charged stands in the way, here as for `handOff`.
 * 3. The attempt is stored, and the server begins the payment. WeChat opens (`payOrder`), or the mini-program.
 * 4. The server says how it ended. Until it knows, `createOpenPayments` asks on, after a restart of the app, too.
 */
export function createPurchaseRun(read: () => PurchaseRunOptions, clock = systemClock) {
  const usePurchase = createStore<PurchaseState>(() => ({ stage: 'method', isPaying: false }), {
    name: 'purchaseRun',
  })
  const { getState: current, setState: patch } = usePurchase
  /** The last payment of this page. The sheet speaks of it until it begins anew. */
  let last: Payment | null = null
  /** On its way to the mini-program. Once it doesn't count any more, it stands in nobody's way. */
  let handingOff: Payment | null = null
  let isStopped = false

  const isBusy = () => current().isPaying || handingOff?.isWanted?.() === true
  const openPayments = createOpenPayments({ read, isBusy: () => isBusy() || isStopped, showStatus, clock })

  const isShown = (payment: Payment | null) =>
    payment !== null && payment === last && current().stage !== 'method'

  function tell(payment: Payment | null, event: CashierEvent) {
    if (isShown(payment)) patch({ stage: reduceCashierStage(current().stage, event) })
  }

  /** For a payment that was left open. True: the sheet speaks of it. */
  function showStatus({ paymentTransactionId }: AnsweredAttempt, status: PaymentOutcome): boolean {
    const payment = last?.paymentTransactionId === paymentTransactionId ? last : null
    tell(payment, { type: 'result', status })
    const isSeen = isShown(payment)
    // A page that shows no success must go on selling.
    if (status !== 'pending')
      payment?.launcher?.settleServerTruth(isSeen && status === 'success' ? 'success' : 'failed')
    return isSeen
  }

  const reset = () => patch({ stage: 'method' })

  const isEarlierThan = (payment: Payment) => (scope: string) =>
    scope === payment.scope || read().isEarlierScope(scope)

  async function pay(order: PurchaseOrder): Promise<PurchaseEnd> {
    if (isBusy()) return { kind: 'busy' }
    const { intent, previewFingerprint, launcher } = order
    const scope = paymentAttemptScope(intent, previewFingerprint)
    const payment: Payment = { deps: read().attemptDeps(), scope, launcher }
    last = payment
    patch({ isPaying: true, stage: reduceCashierStage(current().stage, { type: 'pay' }) })
    try {
      const earlier = await settleEarlier(payment)
      if (earlier) return earlier
      const mayPay = (await read().mayPay?.()) ?? true
      // WeChat must not open for someone who has got tired of waiting.
      if (!mayPay || !isShown(payment)) return leave(payment, 'called_off')
      return await payHere(payment, order)
    } catch (error) {
      return await answerFailure(payment, intent, error)
    } finally {
      patch({ isPaying: false })
      openPayments.resumeIfDue()
    }
  }

  /** `mayPay`: as for a checkout here, but where nobody can say, it fails. */
  async function handOff(
    intent: PaymentIntent,
    isWanted = () => true,
    mayPay = async () => true,
  ): Promise<PurchaseEnd> {
    if (isBusy()) return { kind: 'busy' }
    const payment: Payment = { deps: read().attemptDeps(), isWanted }
    handingOff = payment
    // WeChat must not open for someone who has left the page meanwhile, or wants something else.
    const mayOpen = () => isWanted() && !isStopped && !read().isHidden
    try {
      const earlier = await settleEarlier(payment)
      if (earlier) return earlier
      const isAllowed = mayOpen() && (await mayPay())
      if (!isAllowed || !mayOpen()) return { kind: 'called_off' }
      const key = paymentIdempotencyKey(payment.deps, intent)
      const { execute } = read().surfaceFallback
      if (await execute({ type: 'mini_program_handoff' }, intent, key, mayOpen)) return { kind: 'handed_off' }
      if (!mayOpen()) return { kind: 'called_off' }
      return { kind: 'failed', error: new Error('payment hand-off has not begun'), isShown: false }
    } catch (error) {
      return { kind: 'failed', error, isShown: false }
    } finally {
      if (handingOff === payment) handingOff = null
      openPayments.resumeIfDue()
    }
  }

  async function settleEarlier(payment: Payment): Promise<PurchaseEnd | null> {
    const { deps } = payment
    const { getStatus, getHandoffStatus, confirmPayment, mayPayBeside } = read()
    await followHandoffs(deps, isEarlierThan(payment), getHandoffStatus)
    for (const attempt of answeredPaymentAttempts(deps, isEarlierThan(payment))) {
      const status = await readAttemptStatus(getStatus, attempt)
      if (payment.isWanted?.() === false) return { kind: 'called_off' }
      const isSamePayment = attempt.scope === payment.scope && !attempt.handoff
      if (status === 'success') {
        const end = await confirmPayment?.(attempt.paymentTransactionId)
        return conclude(payment, attempt, end ?? status)
      }
      // A cancel may reach the server late, and would close whatever is paid under the same key by then.
      if (status === 'fail' || attempt.isCancelled) settlePaymentAttempt(deps, attempt, 'fail')
      else if (!mayPayBeside({ isSamePayment })) return conclude(payment, attempt, status)
    }
    return null
  }

  async function payHere(payment: Payment, order: PurchaseOrder): Promise<PurchaseEnd> {
    const { deps } = payment
    const { intent, previewFingerprint, context } = order
    const { checkout, surfaceFallback, confirmPayment, onPaymentEvent } = read()
    const begun = getOrCreatePaymentAttempt(deps, intent, previewFingerprint, context.paymentFlowId)
    const { idempotencyKey, paymentFlowId } = begun
    payment.attempt = begun
    const isWanted = () => isShown(payment)
    if (await surfaceFallback.execute(order.nextAction, intent, idempotencyKey, isWanted))
      return leave(payment, 'handed_off')
    if (!isWanted()) return leave(payment, 'called_off')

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
          if (answer.clientLaunch) assertLaunchable(payment, order)
          attempt = bindPaymentAttemptCheckout(deps, intent, previewFingerprint, begun, answer)
        },
        getStatus: id => read().getStatus(id, flow),
        confirmPayment,
        onAwaitingConfirmation: () => tell(payment, { type: 'awaiting_confirmation' }),
        onPaymentEvent,
        clock,
      },
    )
    return conclude(payment, attempt, status)
  }

  function assertLaunchable(payment: Payment, { launcher, generation }: PurchaseOrder) {
    if (!isShown(payment)) throw new Error('payment sheet closed before launch')
    if (!launcher.isGenerationCurrent(generation)) throw new ContextRotatedError()
  }

  async function answerFailure(
    payment: Payment,
    intent: PaymentIntent,
    error: unknown,
  ): Promise<PurchaseEnd> {
    const { attempt, deps } = payment
    if (isPriceOutdated(error)) {
      // The payment exists at the other price: with its key every further try would meet that again.
      if (attempt && error instanceof PresentationDriftError) removeUnlaunchedPaymentAttempt(deps, attempt)
      return leave(payment, 'price_again')
    }
    // It may have been paid, in this try or in one before it.
    const [open] = answeredPaymentAttempts(deps, isEarlierThan(payment))
    if (open) return conclude(payment, open, open.isCancelled ? 'cancel' : 'pending')

    const { handle } = read().surfaceFallback
    const key = attempt?.idempotencyKey ?? ''
    const isWanted = () => isShown(payment)
    if (isWanted() && (await handle({ error }, intent, key, isWanted))) return leave(payment, 'handed_off')
    tell(payment, { type: 'error' })
    return { kind: 'failed', error, isShown: isShown(payment) && current().stage === 'fail' }
  }

  /** Nothing was paid here: the sheet is back at its offer. One that was closed stays closed. */
  function leave(payment: Payment, kind: 'price_again' | 'handed_off' | 'called_off'): PurchaseEnd {
    if (!isShown(payment)) return { kind: 'called_off' }
    reset()
    return { kind }
  }

  function conclude(payment: Payment, attempt: PaymentAttempt, status: PaymentResultStatus): PurchaseEnd {
    payment.paymentTransactionId = attempt.paymentTransactionId
    let isNews = true
    if (status === 'pending' || status === 'redirect') {
      tell(payment, { type: read().confirmPayment ? 'accepted' : 'awaiting_confirmation' })
      openPayments.add(attempt)
    } else {
      tell(payment, { type: 'result', status })
      if (status === 'cancel') markPaymentAttemptCancelled(payment.deps, attempt)
      else isNews = settlePaymentAttempt(payment.deps, attempt, status)
    }
    // The page sells nothing more until its user has seen the success: here they can't.
    if (status === 'success' && !isShown(payment)) payment.launcher?.settleServerTruth('failed')
    // Another page of the app has found the payment meanwhile, and told the user.
    if (!isNews && !isShown(payment)) return { kind: 'called_off' }
    return {
      kind: 'ended',
      status,
      attempt,
      isEarlier: attempt.scope !== payment.scope,
      isShown: isShown(payment),
    }
  }

  return {
    usePurchase,
    useOpenPayments: openPayments.useOpenPayments,
    pay,
    handOff,
    resume: openPayments.resume,
    /** The sheet was closed, or begins anew. A payment that still runs goes on unseen. */
    reset,
    retry: () => patch({ stage: reduceCashierStage(current().stage, { type: 'retry' }) }),
    stall: () => patch({ stage: stallCashierStage(current().stage) }),
    start() {
      isStopped = false
      void openPayments.resume()
    },
    /** The page is closed, and its sheet with it. */
    stop() {
      isStopped = true
      openPayments.stop()
      reset()
    },
  }
}
