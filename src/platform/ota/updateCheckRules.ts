import { clock } from '@/shared/clock.ts'

/** Between two checks that nobody asked for. */
export const UPDATE_CHECK_THROTTLE_MS = 6 * 60 * 60 * 1000
export const MANIFEST_TIMEOUT_MS = 3000

/** A time ahead of now was written under a clock that ran wrong: it would hold back the checks for years. */
export function wasCheckedLately(storedTime: string | null, nowMs: number): boolean {
  const checkedAtMs = Number(storedTime)
  return checkedAtMs > 0 && checkedAtMs <= nowMs && nowMs - checkedAtMs < UPDATE_CHECK_THROTTLE_MS
}

/** The shell tells its build as text. */
export function parseBuildNumber(text: unknown): number | null {
  if (typeof text !== 'string' || !/^[0-9]+$/.test(text)) return null
  const build = Number(text)
  return Number.isSafeInteger(build) ? build : null
}

export type RequestManifest = (url: string, signal: AbortSignal) => Promise<unknown>

/** A manifest that is slow to come is given up. */
export async function requestManifestWithTimeout(
  request: RequestManifest,
  url: string,
  timeoutMs: number,
  timeoutMessage = 'native OTA manifest request timed out',
): Promise<unknown> {
  const abort = new AbortController()
  let stopTimer = () => {}
  const timeout = new Promise<never>((_, reject) => {
    stopTimer = clock.after(timeoutMs, () => {
      abort.abort()
      reject(new Error(timeoutMessage))
    })
  })
  try {
    return await Promise.race([request(url, abort.signal), timeout])
  } finally {
    stopTimer()
  }
}

/** A plain request: no headers, no session. `name` begins the message of a refused one. */
export const fetchManifest =
  (name: string): RequestManifest =>
  async (url, signal) => {
    const response = await fetch(url, { signal })
    if (!response.ok) throw new Error(`${name} returned ${response.status}`)
    return response.json()
  }
