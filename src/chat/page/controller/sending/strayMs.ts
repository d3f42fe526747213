import type { SendingTry } from './createUnsentMessages.ts'

/** A request that was on its way as the app ended can reach the server for as long. */
const STRAY_REQUEST_MS = 15_000

/** How long nobody can say yet that this try has failed. */
export function strayMs({ isFromBefore, startedAtMs }: SendingTry, nowMs: number): number {
  // The phone's clock may have been set back.
  const ageMs = Math.max(0, nowMs - startedAtMs)
  return isFromBefore ? Math.max(0, STRAY_REQUEST_MS - ageMs) : 0
}
