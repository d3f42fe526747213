import { clock as systemClock } from '@/shared/clock.ts'

const MAX_POLLS = 12
const FIRST_DELAY_MS = 2000
const MAX_DELAY_MS = 30_000
const GROWTH = 1.8

/**
 * Asks about a payment whose end is open: after 2 s, then ever more rarely, and at most twelve times.
 * `schedule` does nothing while a question is already due; another payment starts anew.
 */
export function createPaymentPoll(poll: () => void, clock = systemClock) {
  let paymentTransactionId: string | undefined
  let polls = 0
  let cancel: (() => void) | null = null

  function stop() {
    cancel?.()
    cancel = null
  }

  return {
    stop,
    schedule(nextPaymentTransactionId = paymentTransactionId) {
      if (nextPaymentTransactionId !== paymentTransactionId) {
        stop()
        paymentTransactionId = nextPaymentTransactionId
        polls = 0
      }
      if (cancel || polls >= MAX_POLLS) return
      cancel = clock.after(nextPaymentPollDelay(polls), () => {
        cancel = null
        poll()
      })
      polls += 1
    },
  }
}

export const nextPaymentPollDelay = (retry: number) =>
  Math.min(MAX_DELAY_MS, Math.round(FIRST_DELAY_MS * GROWTH ** retry))
