const TAPS = 5
const MAX_PAUSE_MS = 1500

interface VersionTaps {
  count: number
  /** Time of the last tap. */
  at: number
}

export const NO_VERSION_TAPS: VersionTaps = { count: 0, at: 0 }

/** Counts quick taps; the fifth fires, and the next one begins anew. */
export function registerVersionTap(taps: VersionTaps, now: number): VersionTaps & { fired: boolean } {
  const count = now - taps.at <= MAX_PAUSE_MS ? taps.count + 1 : 1
  const fired = count >= TAPS
  return { count: fired ? 0 : count, at: now, fired }
}
