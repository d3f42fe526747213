import type { Clock } from '@/shared/clock.ts'

/** Does one thing after a while, and knows whether it still waits. */
export function createTimer(clock: Clock) {
  let cancel: (() => void) | null = null
  return {
    isRunning: () => cancel !== null,
    start(ms: number, task: () => void) {
      cancel?.()
      cancel = clock.after(ms, () => {
        cancel = null
        task()
      })
    },
    stop() {
      cancel?.()
      cancel = null
    },
  }
}
