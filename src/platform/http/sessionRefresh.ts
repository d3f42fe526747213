import type { AuthSession } from '@/shared/AuthSession.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { asPlainObject, isNonBlankString } from '@/shared/values.ts'
import { type ApiConfig, type AuthRefreshHooks, apiConfig } from './apiConfig.ts'
import { type HttpClient, httpClient } from './httpClient.ts'

export const SESSION_REFRESH_PATH = '/v1/channel/session/refresh'

interface AuthorizedRequest {
  url: string
  headers?: Readonly<Record<string, string>>
  /** No toast when the refresh that this request needs fails. */
  quiet?: boolean
}

interface Refresh {
  sessionNumber: number
  quiet: boolean
}

/** "superseded": someone signed in or out meanwhile, so the answer belongs to nobody any more. */
type RefreshOutcome = AuthSession | 'missing_refresh_token' | 'superseded'

export type WithSessionRefresh = <R extends AuthorizedRequest, T>(
  request: R,
  send: (request: R) => Promise<T>,
) => Promise<T>

/**
 * Sends a request; where its bearer token is refused, renews the session and sends it once more.
 * All requests that are refused meanwhile wait for the same refresh.
 * Call it in the same tick in which the request's headers are copied: the session is noted here.
 */
export const withSessionRefresh: WithSessionRefresh = createSessionRefresh(httpClient, apiConfig)

export function createSessionRefresh(http: HttpClient, config: ApiConfig): WithSessionRefresh {
  let refreshInFlight: { refresh: Refresh; outcome: Promise<RefreshOutcome> } | null = null

  function refreshSessionOnce(hooks: AuthRefreshHooks, sessionNumber: number, quiet: boolean) {
    if (refreshInFlight?.refresh.sessionNumber === sessionNumber) {
      refreshInFlight.refresh.quiet &&= quiet
      return refreshInFlight.outcome
    }
    const refresh = { sessionNumber, quiet }
    const outcome = performRefresh(hooks, refresh).finally(() => {
      if (refreshInFlight?.refresh === refresh) refreshInFlight = null
    })
    refreshInFlight = { refresh, outcome }
    return outcome
  }

  async function performRefresh(hooks: AuthRefreshHooks, refresh: Refresh): Promise<RefreshOutcome> {
    const isSuperseded = () => hooks.sessionNumber() !== refresh.sessionNumber
    const refreshToken = await hooks.getRefreshToken()
    if (isSuperseded()) return 'superseded'
    if (!refreshToken) return 'missing_refresh_token'
    try {
      const { data } = await http.request({
        url: config.baseUrl + SESSION_REFRESH_PATH,
        method: 'POST',
        headers: withoutAuthorization(config.defaultHeaders),
        body: { refreshToken },
        // Read when the request fails: a request that may show its failure can have joined by then.
        get quiet() {
          return refresh.quiet
        },
      })
      if (isSuperseded()) return 'superseded'
      const session = parseRefreshedSession(data)
      await hooks.onSessionRefreshed(session)
      return session
    } catch (failure) {
      if (isSuperseded()) return 'superseded'
      if (!isWithoutAnswer(failure)) await hooks.onSessionInvalid?.('refresh_failed')
      throw failure
    }
  }

  /** A refusal can arrive after the refresh that answers it: the new token is already here then. */
  function renewedMeanwhile(request: AuthorizedRequest): string | undefined {
    const current = authorizationOf(config.defaultHeaders)
    return refreshInFlight || current === authorizationOf(request.headers) ? undefined : current
  }

  return async (request, send) => {
    const hooks = config.authRefresh
    const sessionNumber = hooks?.sessionNumber()
    try {
      return await send(request)
    } catch (refusal) {
      if (!hooks || sessionNumber === undefined || !shouldAttemptRefresh(refusal, request, config))
        throw refusal
      // Repeated under another login, the request would write into the next person's account.
      const isSuperseded = () => hooks.sessionNumber() !== sessionNumber
      if (isSuperseded()) throw refusal

      let authorization = renewedMeanwhile(request)
      if (!authorization) {
        const outcome = await refreshSessionOnce(hooks, sessionNumber, request.quiet ?? false)
        if (outcome === 'superseded' || isSuperseded()) throw refusal
        if (outcome === 'missing_refresh_token') {
          await hooks.onSessionInvalid?.('missing_refresh_token')
          throw refusal
        }
        authorization = `Bearer ${outcome.accessToken}`
      }
      const headers = { ...withoutAuthorization(request.headers), Authorization: authorization }
      try {
        return await send({ ...request, headers })
      } catch (failure) {
        if (isUnauthorized(failure) && !isSuperseded())
          await hooks.onSessionInvalid?.('replayed_unauthorized')
        throw failure
      }
    }
  }
}

function shouldAttemptRefresh(failure: unknown, request: AuthorizedRequest, { baseUrl }: ApiConfig): boolean {
  const isSignedIn = !!authorizationOf(request.headers)
  return isSignedIn && isUnauthorized(failure) && request.url !== baseUrl + SESSION_REFRESH_PATH
}

function isUnauthorized(failure: unknown): boolean {
  return failure instanceof HttpError && failure.status === 401
}

/** A gateway answers in place of a server that it can't reach. */
const GATEWAY_FAILURES: readonly unknown[] = [502, 503, 504]

/** Offline, timed out or stopped at a gateway, the session may still be good. */
function isWithoutAnswer(failure: unknown): boolean {
  return (
    failure instanceof HttpError && (failure.kind !== 'http' || GATEWAY_FAILURES.includes(failure.status))
  )
}

function authorizationOf(headers: Readonly<Record<string, string>> = {}): string | undefined {
  return Object.entries(headers).find(([name]) => isAuthorization(name))?.[1]
}

function isAuthorization(headerName: string): boolean {
  return headerName.toLowerCase() === 'authorization'
}

export function withoutAuthorization(headers: Readonly<Record<string, string>> = {}): Record<string, string> {
  return Object.fromEntries(Object.entries(headers).filter(([name]) => !isAuthorization(name)))
}

function parseRefreshedSession(body: unknown): AuthSession {
  const session = asPlainObject(asPlainObject(body)?.session)
  const actor = asPlainObject(session?.actor)
  const accessToken = session?.accessToken
  const refreshToken = session?.refreshToken
  const tavikUserId = actor?.tavikUserId
  if (!isNonBlankString(accessToken) || !isNonBlankString(refreshToken) || !isNonBlankString(tavikUserId)) {
    throw new Error('session refresh answered without a session')
  }
  const boundOrgId = isNonBlankString(actor?.boundOrgId) ? actor.boundOrgId : null
  return { accessToken, refreshToken, actor: { tavikUserId, boundOrgId } }
}
