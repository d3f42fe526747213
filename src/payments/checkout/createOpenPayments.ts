import type { Clock } from '@/shared/clock.ts'
import type { PaymentOutcome } from '@/shared/payments/paymentStatus.ts'
import { createStore } from '@/state/createStore.ts'
import { createPaymentPoll } from '../attempts/createPaymentPoll.ts'
import type { PaymentAttempt } from '../attempts/PaymentAttempt.ts'
import type { PaymentAttemptDeps } from '../attempts/PaymentAttemptDeps.ts'
import {
  type AnsweredAttempt,
  answeredPaymentAttempts,
  isPaymentAttemptStale,
  settlePaymentAttempt,
} from '../attempts/paymentAttempts.ts'
import { readAttemptStatus } from '../attempts/resolvePaymentAttempt.ts'
import { followHandoffs } from '../handoff/followHandoffs.ts'
import type { PurchaseRunOptions } from './PurchaseRunOptions.ts'

/** How it stands with payments that were left open. "stale": for so long that asking again soon is no use. */
type Openness = 'none' | 'open' | 'stale'

interface OpenPaymentsDeps {
  read(): PurchaseRunOptions
  /** A new payment has page and sheet for itself. The open ones are asked after when it is through. */
  isBusy(): boolean
  /** Tells the payment sheet. True when it still speaks of this payment, and its user sees the end there. */
  showStatus(attempt: AnsweredAttempt, status: PaymentOutcome): boolean
  clock: Clock
}

/** Finds the payments whose end a page doesn't know, here or in the mini-program, after a restart of the app, too. */
export function createOpenPayments({ read, isBusy, showStatus, clock }: OpenPaymentsDeps) {
  const useOpenPayments = createStore<{ resumed: Openness }>(() => ({ resumed: 'none' }), {
    name: 'openPayments',
  })
  const { getState: current, setState: patch } = useOpenPayments
  const poll = createPaymentPoll(() => void resume(), clock)
  let isResuming = false
  /** Something was in the way: to be done after it. */
  let isDue = false

  async function resume() {
    const { isResumableScope, isHidden, getHandoffStatus, attemptDeps } = read()
    if (!isResumableScope || isHidden) return
    isDue = isResuming || isBusy()
    if (isDue) return
    isResuming = true
    try {
      const deps = attemptDeps()
      await followHandoffs(deps, isResumableScope, getHandoffStatus).catch(() => poll.schedule())
      const attempts = answeredPaymentAttempts(deps, isResumableScope)
      const isAnyOpen = attempts.some(({ isCancelled }) => !isCancelled)
      if (isAnyOpen && current().resumed === 'none') patch({ resumed: 'open' })
      const states: Openness[] = []
      for (const attempt of attempts) states.push(await takeUp(attempt, deps))
      const open = attempts[states.indexOf('open')]
      if (open) poll.schedule(open.paymentTransactionId)
      patch({ resumed: open ? 'open' : states.includes('stale') ? 'stale' : 'none' })
    } finally {
      isResuming = false
      resumeIfDue()
    }
  }

  function resumeIfDue() {
    if (isDue) void resume()
  }

  async function takeUp(attempt: AnsweredAttempt, deps: PaymentAttemptDeps): Promise<Openness> {
    const { getStatus, confirmResumed, onResumed, onResumeEvent } = read()
    onResumeEvent?.({ outcome: 'started', attempt })
    let error: unknown
    let status: PaymentOutcome = 'pending'
    try {
      status = await readAttemptStatus(getStatus, attempt)
      if (status === 'success' && confirmResumed) status = await confirmResumed(attempt)
    } catch (reason) {
      error = reason
    }
    if (isBusy()) {
      isDue = true
      return 'none'
    }
    // Only that it was paid after all would be news.
    if (attempt.isCancelled && status !== 'success') {
      if (status === 'fail') settlePaymentAttempt(deps, attempt, status)
      return 'none'
    }

    const isShown = showStatus(attempt, status)
    if (status === 'pending') {
      const isStale = isPaymentAttemptStale(deps, attempt)
      if (error) onResumeEvent?.({ outcome: 'failed', attempt, error })
      else {
        const reasonCode = isStale ? 'recovery_stale_pending' : undefined
        onResumeEvent?.({ outcome: 'pending', attempt, reasonCode })
      }
      // Who couldn't be asked must be asked again, however old the payment is.
      return isStale && !error ? 'stale' : 'open'
    }

    // Another page of the app may have been quicker, and told the user.
    const isNews = settlePaymentAttempt(deps, attempt, status)
    onResumeEvent?.({ outcome: status === 'success' ? 'succeeded' : 'failed', attempt })
    if (isNews) onResumed?.({ status, attempt, isShown })
    return 'none'
  }

  return {
    useOpenPayments,
    resume,
    resumeIfDue,
    /** The end of a payment that was just made isn't known yet. */
    add({ scope, paymentTransactionId }: PaymentAttempt) {
      if (read().isResumableScope?.(scope)) patch({ resumed: 'open' })
      poll.schedule(paymentTransactionId)
    },
    stop: poll.stop,
  }
}
