import { clock as systemClock } from '@/shared/clock.ts'
import type { PaymentContext } from '@/shared/payments/PaymentContext.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import type { PaymentBuildAdapter } from './createAndroidPaymentBuildAdapter.ts'

const SHARED_MS = 60_000

interface RecentContext {
  asked: Promise<PaymentContext>
  askedAtMs: number
  session: number
}

/**
 * Each new context may open WeChat. What was asked for to prepare a page, or by a page that was left a moment ago,
 * serves the next one.
 */
export function shareRecentContext(adapter: PaymentBuildAdapter, clock = systemClock): PaymentBuildAdapter {
  const recentByFlow = new Map<string, RecentContext>()

  const isRecent = ({ askedAtMs, session }: RecentContext) =>
    session === currentSessionNumber() && clock.now() - askedAtMs < SHARED_MS

  return {
    ...adapter,
    acquireContext(options) {
      const { flow, forceRefresh } = options
      const last = recentByFlow.get(flow)
      if (last && !forceRefresh && isRecent(last)) return last.asked

      const asked = adapter.acquireContext(options).then(context => {
        // Who tries again after a failure wants a new answer.
        if (context.status !== 'ready' && recentByFlow.get(flow) === own) recentByFlow.delete(flow)
        return context
      })
      const own = { asked, askedAtMs: clock.now(), session: currentSessionNumber() }
      recentByFlow.set(flow, own)
      return asked
    },
  }
}
