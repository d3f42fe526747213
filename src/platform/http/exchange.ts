import { clock } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'

const DEFAULT_TIMEOUT_MS = 60_000

interface Answer {
  /** From 200 to 299. */
  status: number
  /** Names in lower case. */
  headers: Record<string, string>
  /** Missing for an empty body; text where it isn't JSON, unless `readBody` refuses that. */
  data: unknown
}

/**
 * One request and its whole answer. Rejects with an `HttpError` for a refusal, else with the
 * platform's own failure, whose kind is known only by its words.
 */
export async function exchange(
  url: string,
  init: RequestInit,
  { transfer = new AbortController(), timeoutMs = DEFAULT_TIMEOUT_MS, readBody = decodeBody } = {},
): Promise<Answer> {
  let timedOut = false
  const stopTimer = clock.after(timeoutMs, () => {
    timedOut = true
    transfer.abort()
  })
  try {
    const response = await fetch(url, { ...init, signal: transfer.signal })
    const text = await response.text()
    if (!isSuccess(response.status)) throw httpRefusal(response.status, decodeBody(text))
    return {
      status: response.status,
      headers: Object.fromEntries(response.headers),
      data: readBody(text),
    }
  } catch (failure) {
    // The browser calls this an abort too, but nobody cancelled the request.
    throw timedOut ? new Error(`request timeout ${timeoutMs}ms`) : failure
  } finally {
    stopTimer()
  }
}

export function isSuccess(status: number): boolean {
  return status >= 200 && status <= 299
}

export function httpRefusal(status: number, body?: unknown): HttpError {
  return new HttpError('http', `HTTP ${status}`, { status, body })
}

export function decodeBody(text: string): unknown {
  if (text === '') return undefined
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

export function failureText(failure: unknown): string {
  return failure instanceof Error && failure.message ? failure.message : String(failure)
}
