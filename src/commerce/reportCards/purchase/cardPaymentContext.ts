import { createPaymentLauncher, type PaymentLauncher } from '@/payments/checkout/PaymentLauncher.ts'
import type { PaymentBuildAdapter } from '@/payments/context/createAndroidPaymentBuildAdapter.ts'
import { unavailableContext } from '@/payments/context/parseContextGrant.ts'
import { paymentBuildAdapter } from '@/payments/context/paymentBuildAdapter.ts'
import { clock as systemClock } from '@/shared/clock.ts'
import type { PaymentContext, ReadyPaymentContext } from '@/shared/payments/PaymentContext.ts'
import { registerPersonalData } from '@/state/logout.ts'

const MIN_REMAINING_MS = 60_000
/** To a phone whose clock runs ahead every context looks expired, and each new one may open WeChat. */
const MIN_LIFE_MS = 60_000

/**
 * The context in which report cards are priced and paid: one for all pages. It is asked for when something is to
 * be priced, and again once it has run out, so that WeChat never opens by itself.
 */
export function createCardPaymentContext(adapter: PaymentBuildAdapter, clock = systemClock) {
  let held: { context: ReadyPaymentContext; acquiredAtMs: number } | null = null
  let acquiring: Promise<PaymentContext> | null = null

  function isCurrent(context: ReadyPaymentContext): boolean {
    if (held?.context !== context) return false
    const now = clock.now()
    return Date.parse(context.expiresAt) - now > MIN_REMAINING_MS || now - held.acquiredAtMs < MIN_LIFE_MS
  }

  function acquire(): Promise<PaymentContext> {
    const asked = adapter.acquireContext({ flow: 'report_card_purchase' })
    const request = asked
      .catch(() => unavailableContext())
      .then(context => {
        // Whoever signs in meanwhile gets a context of their own.
        if (acquiring !== request) return context
        acquiring = null
        if (context.status === 'ready') held = { context, acquiredAtMs: clock.now() }
        return context
      })
    return request
  }

  return {
    async get(): Promise<PaymentContext> {
      if (held && isCurrent(held.context)) return held.context
      acquiring ??= acquire()
      return acquiring
    },

    launcherFor: (context: ReadyPaymentContext): PaymentLauncher => ({
      ...createPaymentLauncher(adapter, context),
      isGenerationCurrent: () => isCurrent(context),
    }),

    forget() {
      held = null
      acquiring = null
    },
  }
}

export const cardPaymentContext = createCardPaymentContext(paymentBuildAdapter)
registerPersonalData(cardPaymentContext.forget)
