import { useRef, useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { ReportCardUnlockOutcome } from '@/api/commerce/parseReportCardUnlock.ts'
import { sendTwice } from '@/api/failures/sendTwice.ts'
import { notifier } from '@/platform/notifier.ts'
import { type Clock, sleep, clock as systemClock } from '@/shared/clock.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import {
  UNLOCK_POLL_POLICY,
  type UnlockView,
  unlockIdempotencyKey,
  unlockOutcomeView,
  unlockPendingDecision,
} from './unlockOutcome.ts'

interface CardConsumeOptions {
  consume?(request: { artifactId: string; idempotencyKey: string }): Promise<ReportCardUnlockOutcome>
  toast?(text: string): void
  clock?: Pick<Clock, 'after'>
}

/** Spends a card on a report and says how that went. Only "needs_card" is left to the caller to tell. */
export function useCardConsume({
  // Quiet: each outcome has its own words.
  consume = quietCommerceClient.consumeReportCardForReport,
  toast = notifier.toast,
  clock = systemClock,
}: CardConsumeOptions = {}) {
  const last = useRef<Promise<unknown>>(Promise.resolve())
  const [busy, setBusy] = useState(false)

  async function consumeUntilSettled(artifactId: string, reportType: ReportType | null): Promise<UnlockView> {
    // One key for all requests: however often they repeat, they cost one card.
    const request = { artifactId, idempotencyKey: unlockIdempotencyKey(artifactId) }
    for (let attempt = 1; ; attempt++) {
      const outcome = unlockOutcomeView(await sendTwice(() => consume(request)), reportType ?? undefined)
      if (outcome.kind !== 'pending') return outcome
      const { retry, toast: text } = unlockPendingDecision(attempt)
      if (!retry) return { kind: 'pending', toast: text }
      await sleep(UNLOCK_POLL_POLICY.delayMs, clock)
    }
  }

  /**
   * One after the other: a card that has just been paid for waits for what was tapped meanwhile. Null where the login
   * ended: that has been told.
   */
  async function unlock(artifactId: string, reportType: ReportType | null): Promise<UnlockView | null> {
    if (!artifactId) return null
    const startedIn = currentSessionNumber()
    const isSamePerson = () => startedIn === currentSessionNumber()
    const spending = last.current
      .then(() => (isSamePerson() ? consumeUntilSettled(artifactId, reportType) : null))
      .catch(() => unlockOutcomeView(null))
    last.current = spending
    setBusy(true)
    const outcome = await spending
    if (last.current === spending) setBusy(false)
    if (!outcome || !isSamePerson()) return null
    if (outcome.toast) toast(outcome.toast)
    return outcome
  }

  return { busy, unlock }
}
