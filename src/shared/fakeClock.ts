import type { Clock } from './clock.ts'

export interface FakeClock extends Clock {
  /** Lets time pass, running every task that falls due on the way, in its order. */
  advance(ms: number): void
}

const FRAME_MS = 16

/** A clock for tests: time stands still until the test moves it. */
export function fakeClock(startMs = Date.parse('2026-03-01T10:00:00+08:00')): FakeClock {
  let now = startMs
  const timers = new Set<{ dueMs: number; run: () => void }>()

  const after = (ms: number, task: () => void) => {
    const timer = { dueMs: now + Math.max(0, ms), run: task }
    timers.add(timer)
    return () => void timers.delete(timer)
  }

  return {
    now: () => now,
    after,
    every(ms, task) {
      let cancel = () => {}
      const tick = () => {
        cancel = after(Math.max(1, ms), tick)
        task()
      }
      cancel = after(Math.max(1, ms), tick)
      return () => cancel()
    },
    frame: task => after(FRAME_MS, task),
    advance(ms) {
      const endMs = now + ms
      for (;;) {
        const [next] = [...timers].filter(timer => timer.dueMs <= endMs).sort((a, b) => a.dueMs - b.dueMs)
        if (!next) break
        timers.delete(next)
        now = next.dueMs
        next.run()
      }
      now = endMs
    },
  }
}
