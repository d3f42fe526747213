import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import { type Clock, clock as systemClock } from '@/shared/clock.ts'
import type { PaymentContextFailure, ReadyPaymentContext } from '@/shared/payments/PaymentContext.ts'
import { createStore } from '@/state/createStore.ts'
import type { PaymentBuildAdapter } from '../context/createAndroidPaymentBuildAdapter.ts'
import { type PaymentReadinessSnapshot, readinessStateForReason } from './paymentReadinessState.ts'

/** A held context is replaced that long before it runs out. */
const CONTEXT_REFRESH_MARGIN_MS = 60_000
/** To a phone whose clock runs ahead every context looks expired, and each new one may open WeChat. */
const MIN_AUTOMATIC_REFRESH_GAP_MS = 60_000
/** From the proof to the launch the context must stay: a payment that can't be launched any more blocks the next. */
const CHECKOUT_HOLD_MS = 30_000

export interface PaymentReadinessDeps {
  flow: string
  adapter: PaymentBuildAdapter
  /** The user closed the provider's screen of this payment. */
  reportExplicitCancel(paymentTransactionId: string): unknown
  clock?: Clock
}

export type PaymentReadinessController = ReturnType<typeof createPaymentReadiness>

/**
 * Holds the context that one page pays in, and renews it in time.
 * Three counters keep late answers apart: the last request, the context's generation, the last launch.
 */
export function createPaymentReadiness({
  flow,
  adapter,
  reportExplicitCancel,
  clock = systemClock,
}: PaymentReadinessDeps) {
  const useSnapshot = createStore<PaymentReadinessSnapshot>(
    () => ({ state: 'context_missing', context: null, generation: 0, reasonCode: null }),
    { name: 'paymentReadiness' },
  )
  const { getState: current, setState: patch } = useSnapshot

  let requests = 0
  let launches = 0
  let isMounted = false
  let isInSight = true
  let isRefreshDue = false
  let lastAutomaticRefreshMs = Number.NEGATIVE_INFINITY
  let lastProofMs = Number.NEGATIVE_INFINITY
  let cancelRefresh = () => {}

  /** Its end must not be hidden behind the state of a new context. */
  function isPaymentInFlight() {
    const { state } = current()
    return state === 'launching' || state === 'outcome_unknown'
  }

  async function acquire(forceRefresh: boolean) {
    requests += 1
    const request = requests
    cancelRefresh()
    if (!isPaymentInFlight()) {
      const isAgain = forceRefresh || current().generation > 0
      patch({ state: isAgain ? 'context_expiring' : 'proof_in_progress', context: null, reasonCode: null })
    }
    const context = await adapter
      .acquireContext({ flow, ...(forceRefresh && { forceRefresh }) })
      .catch(() => ({ status: 'unavailable', reasonCode: 'PAYMENT_CONTEXT_SURFACE_UNAVAILABLE' }) as const)
    if (!isMounted || request !== requests) return

    if (context.status === 'ready') {
      const generation = current().generation + 1
      patch({ context, generation, ...(!isPaymentInFlight() && { state: 'context_ready' }) })
      scheduleRefresh(context)
    } else if (!isPaymentInFlight()) fail(context.reasonCode)
  }

  function fail(reasonCode: PaymentContextFailure) {
    patch({ reasonCode, state: readinessStateForReason(reasonCode) })
  }

  function scheduleRefresh({ expiresAt }: ReadyPaymentContext) {
    const expiresMs = Date.parse(expiresAt) || 0
    const dueMs = Math.max(
      expiresMs - CONTEXT_REFRESH_MARGIN_MS,
      lastAutomaticRefreshMs + MIN_AUTOMATIC_REFRESH_GAP_MS,
    )
    isRefreshDue = false
    refreshAt(dueMs)
  }

  function refreshAt(dueMs: number) {
    cancelRefresh = clock.after(Math.max(0, dueMs - clock.now()), () => {
      const heldUntilMs = lastProofMs + CHECKOUT_HOLD_MS
      if (clock.now() < heldUntilMs) return refreshAt(heldUntilMs)
      isRefreshDue = true
      refreshWhenSeen()
    })
  }

  /** WeChat must not open by itself while the user reads another page. */
  function refreshWhenSeen() {
    if (!isRefreshDue || !isInSight) return
    isRefreshDue = false
    lastAutomaticRefreshMs = clock.now()
    void acquire(true)
  }

  const isGenerationCurrent = (generation: number) =>
    current().context !== null && current().generation === generation

  return {
    useSnapshot,
    current,
    isGenerationCurrent,

    start(isEnabled = true) {
      isMounted = true
      if (isEnabled) void acquire(false)
    },

    /** Forgets the context; the next start asks for a new one. */
    stop() {
      isMounted = false
      requests += 1
      cancelRefresh()
      isRefreshDue = false
      patch({ context: null })
    },

    setInSight(isSeen: boolean) {
      isInSight = isSeen
      refreshWhenSeen()
    },

    async refresh() {
      if (isMounted) await acquire(true)
    },

    /** What the server wants to see with a checkout, for the context that is held now. */
    async freshCheckoutProof() {
      const { context, generation } = current()
      if (!context) {
        fail('PAYMENT_CONTEXT_SURFACE_UNAVAILABLE')
        throw new Error('payment context is not ready')
      }
      if (context.paymentUnavailableMessage) throw new Error(context.paymentUnavailableMessage)
      patch({ state: 'proof_in_progress' })
      try {
        const proof = await adapter.freshCheckoutProof({ context })
        if (context.surface === 'weapp' && !proof.launchProof) {
          throw new Error('当前微信登录态不可用，请稍后重试')
        }
        if (!isGenerationCurrent(generation)) {
          throw new Error('payment context rotated while checkout proof was being acquired')
        }
        patch({ state: 'context_ready' })
        lastProofMs = clock.now()
        return { ...proof, generation }
      } catch (error) {
        if (isGenerationCurrent(generation)) fail('PAYMENT_CONTEXT_PROOF_REJECTED')
        throw error
      }
    },

    async launch({ clientLaunch, generation }: { clientLaunch: ClientLaunch; generation: number }) {
      const { context } = current()
      if (!context || !isGenerationCurrent(generation)) {
        fail('PAYMENT_CONTEXT_SURFACE_UNAVAILABLE')
        throw new Error('payment context is no longer current for launch')
      }
      launches += 1
      const launch = launches
      patch({ state: 'launching' })
      try {
        const observation = await adapter.launch({ context, clientLaunch })
        // The page has finished this launch already, for one because it took too long.
        if (launch !== launches) return observation
        const { paymentTransactionId, launchType } = clientLaunch
        if (
          observation.paymentTransactionId !== paymentTransactionId ||
          observation.launchType !== launchType
        ) {
          throw new Error('payment adapter launch observation does not match server-issued launch')
        }
        patch({ state: observation.outcome })
        return observation
      } catch (error) {
        const isCurrent = launch === launches && isGenerationCurrent(generation)
        if (isCurrent && current().state !== 'outcome_unknown') fail('PAYMENT_CONTEXT_SURFACE_UNAVAILABLE')
        throw error
      }
    },

    finishLaunch(state: 'explicit_cancel' | 'outcome_unknown', paymentTransactionId?: string) {
      launches += 1
      patch({ state })
      if (state === 'explicit_cancel' && paymentTransactionId) reportExplicitCancel(paymentTransactionId)
    },

    /** The server has said how the payment ended. After a success `refresh` makes room for the next one. */
    settleServerTruth(result: 'success' | 'failed') {
      launches += 1
      if (result === 'success') patch({ state: 'terminal' })
      else patch({ state: current().context ? 'context_ready' : 'context_missing', reasonCode: null })
    },
  }
}
