import { HttpError } from '@/shared/HttpError.ts'

export function isSuccess(status: number): boolean {
  return status >= 200 && status <= 299
}

/** An empty body gives nothing; text that isn't JSON stays text. */
export function decodeBody(text: string): unknown {
  if (text === '') return undefined
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

export function responseHeaders(response: Response): Record<string, string> {
  return Object.fromEntries([...response.headers].map(([name, value]) => [name.toLowerCase(), value]))
}

/** The platform tells its failures apart only by their words. */
export function platformFailure(cause: unknown): HttpError {
  const text = failureText(cause)
  const kind = /abort/i.test(text) ? 'abort' : /timeout/i.test(text) ? 'timeout' : 'network'
  return new HttpError(kind, text, { cause })
}

export function failureText(cause: unknown): string {
  return cause instanceof Error && cause.message ? cause.message : String(cause)
}
