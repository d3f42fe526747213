/** How fast hidden characters appear: one a tick, more of them the further the screen is behind. */
export const TYPEWRITER_DEFAULTS = { tickMs: 30, minPerTick: 1, maxPerTick: 5, catchupDivisor: 10 }

type TypewriterPace = typeof TYPEWRITER_DEFAULTS

function revealStepSize(remaining: number, pace: TypewriterPace): number {
  if (remaining <= 0) return 0
  const { minPerTick, maxPerTick, catchupDivisor } = pace
  return Math.min(maxPerTick, Math.max(minPerTick, Math.ceil(remaining / catchupDivisor)))
}

export function advanceReveal(shown: number, target: number, pace: TypewriterPace): number {
  const start = Math.min(Math.max(shown, 0), target)
  return Math.min(target, start + revealStepSize(target - start, pace))
}
