/*
 * Sends one HTTP request and gives back its status, headers and decoded data, or rejects with an
 * HttpError. The address and headers are completed first, then the exchange runs under an abort
 * controller of its own, which the caller's signal can trigger. Failures pass through one catch
 * block, which tells the hooks before the caller, except when the caller cancelled or asked for
 * quiet. The two hooks are module state, shared by all requests.
 */
import { HttpError } from '@/shared/HttpError.ts'
import { decodeBody, exchange, failureText } from './exchange.ts'

export type HttpMethod = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'
/**
 * An undefined value leaves its parameter out, while null and false are sent as the words "null"
 * and "false".
 */
export type HttpQuery = Readonly<Record<string, string | number | boolean | null | undefined>>

export interface HttpRequest {
  /** Absolute. */
  url: string
  method: HttpMethod
  headers?: Readonly<Record<string, string>>
  body?: unknown
  query?: HttpQuery
  timeoutMs?: number
  signal?: AbortSignal
  /** A background request: its failure reaches the caller only, no hook and so no toast. */
  quiet?: boolean
  /** The answer is a text, such as a table to save, and not data. */
  textAnswer?: boolean
}

export interface HttpResponse {
  status: number
  /** Names in lower case. */
  headers: Record<string, string>
  /**
   * Missing, not undefined, when the body was empty.
   */
  data?: unknown
}

export interface HttpClient {
  /** Rejects with `HttpError` only. */
  request(request: HttpRequest): Promise<HttpResponse>
}

type HttpFailureHook = (error: HttpError, request: HttpRequest) => void

/**
 * One hook of each sort at a time: setting another replaces it, and null turns it off.
 */
let errorHook: HttpFailureHook | null = null
let unauthorizedHook: HttpFailureHook | null = null

export function setHttpErrorHandler(hook: HttpFailureHook | null) {
  errorHook = hook
}

export function setHttpUnauthorizedHandler(hook: HttpFailureHook | null) {
  unauthorizedHook = hook
}

export const httpClient: HttpClient = {
  async request(request) {
    const { url, method, query, body, timeoutMs, signal } = request
    // An aborted signal fires no further event, so the listener below would miss this case.
    if (signal?.aborted) throw requestAborted()
    const transfer = new AbortController()
    // Tells a cancellation by the caller from every other failure, whatever error the aborted
    // transfer ends with.
    let isCancelled = false
    const cancel = () => {
      isCancelled = true
      transfer.abort()
    }
    signal?.addEventListener('abort', cancel, { once: true })
    try {
      const { status, headers, data } = await exchange(
        appendQuery(url, query),
        { method, headers: requestHeaders(request), body: JSON.stringify(body) },
        { transfer, timeoutMs, readBody: request.textAnswer ? decodeBody : readJson },
      )
      // Drops only undefined, so an answer of null, 0 or false still arrives as data.
      return { status, headers, ...(data !== undefined && { data }) }
    } catch (failure) {
      // Comes before the hooks: a request the caller gave up is no failure to report.
      if (isCancelled) throw requestAborted()
      const error = failure instanceof HttpError ? failure : platformFailure(failure)
      if (!request.quiet) tellHooks(error, request)
      throw error
    } finally {
      // A signal can outlive the request and serve many; without this each request would leave a
      // listener on it.
      signal?.removeEventListener('abort', cancel)
    }
  },
}

/** A page in place of data comes from something between us and the server, which may never have been asked. */
function readJson(text: string): unknown {
  if (text.trim() === '') return undefined
  try {
    return JSON.parse(text)
  } catch {
    // The text holds neither "abort" nor "timeout", so platformFailure makes it a network failure.
    throw new Error('The answer is no JSON')
  }
}

function platformFailure(cause: unknown): HttpError {
  const text = failureText(cause)
  // The order decides when both words occur: "aborted after timeout" is an abort.
  const kind = /abort/i.test(text) ? 'abort' : /timeout/i.test(text) ? 'timeout' : 'network'
  return new HttpError(kind, text, { cause })
}

function requestAborted() {
  return new HttpError('abort', 'Request aborted')
}

function tellHooks(error: HttpError, request: HttpRequest) {
  try {
    // A 401 goes to both hooks, this one first.
    if (error.status === 401) unauthorizedHook?.(error, request)
    errorHook?.(error, request)
  } catch {
    // A hook's own fault must not hide what happened to the request.
  }
}

function requestHeaders({ headers = {}, body }: HttpRequest): Record<string, string> {
  // Header names ignore case, so a caller's "Content-Type" must prevent a second "content-type"
  // beside it.
  const hasContentType = Object.keys(headers).some(name => name.toLowerCase() === 'content-type')
  return body === undefined || hasContentType
    ? { ...headers }
    : { ...headers, 'content-type': 'application/json' }
}

function appendQuery(url: string, query: HttpQuery = {}): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
  if (pairs.length === 0) return url
  // With page 2, "/things?sort=desc" becomes "/things?sort=desc&page=2", and plain "/things"
  // becomes "/things?page=2".
  return `${url}${url.includes('?') ? '&' : '?'}${pairs.join('&')}`
}
