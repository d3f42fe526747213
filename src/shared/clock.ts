/** The one door to time. Engines take a clock, so that tests move it by hand instead of waiting. */
export interface Clock {
  now(): number
  /** Runs `task` once after `ms`; the answer cancels it. */
  after(ms: number, task: () => void): () => void
  /** Runs `task` every `ms` until cancelled. */
  every(ms: number, task: () => void): () => void
  /** Runs `task` on the next drawn frame; the answer cancels it. */
  frame(task: () => void): () => void
}

/** Browsers run a task at once that is due later than that. */
const MAX_TIMER_MS = 2 ** 31 - 1

export const clock: Clock = {
  now: () => Date.now(),
  after(ms, task) {
    const id = setTimeout(task, Math.min(ms, MAX_TIMER_MS))
    return () => clearTimeout(id)
  },
  every(ms, task) {
    const id = setInterval(task, ms)
    return () => clearInterval(id)
  },
  frame(task) {
    const id = requestAnimationFrame(task)
    return () => cancelAnimationFrame(id)
  },
}

export const sleep = (ms: number, time: Pick<Clock, 'after'> = clock) =>
  new Promise<void>(resolve => time.after(ms, resolve))
