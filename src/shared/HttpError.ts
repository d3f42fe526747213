export type HttpErrorKind = 'http' | 'timeout' | 'network' | 'abort'

interface HttpErrorDetails {
  status?: number
  body?: unknown
  cause?: unknown
}

/** The failure of any HTTP call: plain requests, uploads and chat streams alike. */
export class HttpError extends Error {
  override readonly name = 'HttpError'
  readonly kind: HttpErrorKind
  readonly status?: number
  readonly body?: unknown

  constructor(kind: HttpErrorKind, message: string, details: HttpErrorDetails = {}) {
    super(message, 'cause' in details ? { cause: details.cause } : undefined)
    this.kind = kind
    if (details.status !== undefined) this.status = details.status
    if (details.body !== undefined) this.body = details.body
  }
}

/** The server doesn't know what was asked for, or shows it to others only. */
export const isNotFound = (error: unknown) =>
  error instanceof HttpError && error.kind === 'http' && error.status === 404
