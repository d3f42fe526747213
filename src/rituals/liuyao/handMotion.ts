import type { Clock } from '@/shared/clock.ts'

interface HandTimings {
  /** From the first stroke until things fly about. */
  injectMs: number
  /** The shortest and the longest time between the first stroke and the release. */
  earliestMs: number
  latestMs: number
}

interface HandEvents {
  onFlying(): void
  onRelease(): void
}

/** People pause between two shakes; letting go at once would cut their throw short. */
const REST_MS = 700

/** One throw follows the hand: it goes on while that moves, within limits, and lets go once. */
export function createHandMotion(
  clock: Clock,
  { injectMs, earliestMs, latestMs }: HandTimings,
  { onFlying, onRelease }: HandEvents,
) {
  /** Null while nothing is in the hand. */
  let startedAtMs: number | null = null
  let cancelFlying = () => {}
  let cancelRelease = () => {}
  let cancelLatest = () => {}
  let cancelRest = () => {}

  function stop() {
    startedAtMs = null
    cancelFlying()
    cancelRelease()
    cancelLatest()
    cancelRest()
  }

  function release() {
    stop()
    onRelease()
  }

  /** The finger was lifted, or the hand has come to rest. */
  function letGo() {
    if (startedAtMs === null) return
    cancelRelease()
    cancelRelease = clock.after(Math.max(0, startedAtMs + earliestMs - clock.now()), release)
  }

  return {
    /** The answer is the moment of the throw. */
    start(): number {
      stop()
      const now = clock.now()
      startedAtMs = now
      cancelFlying = clock.after(injectMs, onFlying)
      cancelLatest = clock.after(latestMs, release)
      return now
    },
    keepGoing: () => cancelRelease(),
    letGo,
    /** Lets go unless the hand moves again soon. */
    rest() {
      cancelRest()
      cancelRest = clock.after(REST_MS, letGo)
    },
    stop,
  }
}
