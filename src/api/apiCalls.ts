/*
 * Turns a method, a path and a body into an HTTP request and hands back the answer's data.
 * Ordinary calls go through the session refresh, which receives the request together with the
 * client's sender; public posts go straight to the client with the authorization header taken off.
 * The base address and the shared headers are read from the configuration at the time of the call,
 * so a token changed there reaches the next request.
 */
import type { ApiConfig } from '@/platform/http/apiConfig.ts'
import type { HttpClient, HttpMethod, HttpRequest } from '@/platform/http/httpClient.ts'
import { type WithSessionRefresh, withoutAuthorization } from '@/platform/http/sessionRefresh.ts'

export type ApiCallOptions = Pick<HttpRequest, 'query' | 'headers' | 'timeoutMs' | 'signal'>

type Call = <T>(path: string, options?: ApiCallOptions) => Promise<T>
type CallWithBody = <T>(path: string, body?: unknown, options?: ApiCallOptions) => Promise<T>

/** The requests that endpoints are made of. Each resolves to the answer's body, typed as agreed with the server. */
export interface ApiCalls {
  get: Call
  post: CallWithBody
  put: CallWithBody
  patch: CallWithBody
  remove: Call
  /** A POST in nobody's name: it carries no token, and a refusal ends no session. */
  publicPost: CallWithBody
}

export interface ApiTransport {
  http: HttpClient
  config: ApiConfig
  withSessionRefresh: WithSessionRefresh
}

export function createApiCalls(
  { http, config, withSessionRefresh }: ApiTransport,
  { quiet }: { quiet: boolean },
): ApiCalls {
  // Spread first, `options` can't replace the method or the address, and its headers win over the
  // shared ones. An undefined body leaves the key out, while `null` or `0` is still set.
  const build = (method: HttpMethod, path: string, body: unknown, options?: ApiCallOptions): HttpRequest => ({
    ...options,
    method,
    url: config.baseUrl + path,
    headers: { ...config.defaultHeaders, ...options?.headers },
    ...(body !== undefined && { body }),
    ...(quiet && { quiet }),
  })
  const send = async <T>(method: HttpMethod, path: string, body?: unknown, options?: ApiCallOptions) => {
    // `http.request` is handed over as a bare function, so it must not depend on `this`.
    const answer = await withSessionRefresh(build(method, path, body, options), http.request)
    return answer.data as T
  }
  return {
    get: (path, options) => send('GET', path, undefined, options),
    post: (path, body, options) => send('POST', path, body, options),
    put: (path, body, options) => send('PUT', path, body, options),
    patch: (path, body, options) => send('PATCH', path, body, options),
    remove: (path, options) => send('DELETE', path, undefined, options),
    publicPost: async <T>(path: string, body?: unknown, options?: ApiCallOptions) => {
      const request = build('POST', path, body, options)
      const answer = await http.request({ ...request, headers: withoutAuthorization(request.headers) })
      return answer.data as T
    },
  }
}
