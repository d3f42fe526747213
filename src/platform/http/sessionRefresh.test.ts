/*
 * Checks how refused requests share a session refresh, when they are repeated and when the session
 * ends. A small app keeps each request open until the test answers or fails it, so a test decides
 * the order of events, and that order is what most cases turn on. Refreshes and ordinary requests
 * go through the same list, and a log notes what was stored and why a session ended. Raising the
 * session number stands for another login.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import type { ApiConfig } from './apiConfig.ts'
import type { HttpRequest, HttpResponse } from './httpClient.ts'
import { createSessionRefresh, SESSION_REFRESH_PATH } from './sessionRefresh.ts'

const BASE = 'https://api.example/api'
/**
 * Makes a new error on each call, so toBe can tell one request's refusal from another's.
 */
const refused = () => new HttpError('http', 'HTTP 401', { status: 401 })
/**
 * A timer runs only after the pending promise callbacks, so once a tick has passed the code under
 * test has reacted and its next request is in the list.
 */
const tick = () => new Promise<void>(resolve => setTimeout(resolve))

/**
 * Has the three texts without which an answer is rejected as no session: both tokens and the user
 * id.
 */
function renewedSession(accessToken: string) {
  return {
    accessToken,
    refreshToken: `refresh-after-${accessToken}`,
    actor: { tavikUserId: 'anna', boundOrgId: null },
  }
}

/** A signed-in app whose requests wait until the test answers them. */
function signedIn({ refreshToken = 'refresh-1' as string | null } = {}) {
  const sent: {
    request: HttpRequest
    answer(data?: unknown): Promise<void>
    fail(error: unknown): Promise<void>
  }[] = []
  const log: string[] = []
  let sessionNumber = 1
  const config: ApiConfig = {
    baseUrl: BASE,
    paymentClientSurface: 'native_shell',
    defaultHeaders: { 'x-tavik-client': 'user-ui', AUTHORIZATION: 'Bearer old' },
    authRefresh: {
      sessionNumber: () => sessionNumber,
      getRefreshToken: () => refreshToken,
      onSessionRefreshed(session) {
        log.push(`stored ${session.accessToken}`)
        // Replaces the token under the spelling the defaults already use. Later calls copy it, and
        // a late refusal is compared with it to see whether the token has changed since.
        config.defaultHeaders.AUTHORIZATION = `Bearer ${session.accessToken}`
      },
      onSessionInvalid(reason) {
        log.push(reason)
        // Ending a session changes the number too, so other requests still waiting find themselves
        // superseded and don't end it a second time.
        sessionNumber += 1
      },
    },
  }
  // Serves both as the client of the refresh and as the sender of ordinary requests, so both kinds
  // land in one list.
  const send = (request: HttpRequest) =>
    new Promise<HttpResponse>((resolve, reject) => {
      sent.push({
        request,
        answer(data) {
          resolve({ status: 200, headers: {}, data })
          return tick()
        },
        fail(error) {
          reject(error)
          return tick()
        },
      })
    })
  const withSessionRefresh = createSessionRefresh({ request: send }, config)
  const call = (path: string, options: Partial<HttpRequest> = {}) => {
    const request = {
      url: BASE + path,
      method: 'GET',
      headers: { ...config.defaultHeaders },
      ...options,
    } as const
    // Resolves with the data or with the error itself, so a test can compare either one and no
    // rejection stays unhandled.
    const outcome = withSessionRefresh(request, send).then(
      ({ data }) => data,
      (error: unknown) => error,
    )
    return outcome
  }
  const last = (path: string) => {
    // Takes the latest, so after a refresh this is the repeated request and no longer the refused
    // one.
    const exchange = sent.findLast(({ request }) => request.url === BASE + path)
    if (!exchange) throw new Error(`nothing was sent to ${path}`)
    return exchange
  }
  const count = (path: string) => sent.filter(({ request }) => request.url === BASE + path).length
  const signInAsSomeoneElse = () => {
    // Changes the number alone; tokens and log stay as they are, so whatever the log shows
    // afterwards comes from the code under test.
    sessionNumber += 1
  }
  return { call, count, last, log, signInAsSomeoneElse }
}

test('requests that are refused together share one refresh and are each sent once more', async () => {
  const app = signedIn()
  const me = app.call('/me')
  const credits = app.call('/credits')
  await app.last('/me').fail(refused())
  // The refresh that the first refusal started is still open, so this one joins it.
  await app.last('/credits').fail(refused())

  const refresh = app.last(SESSION_REFRESH_PATH)
  expect(refresh.request).toMatchObject({ method: 'POST', body: { refreshToken: 'refresh-1' } })
  // The old bearer token is left out although the defaults spell its name in capitals.
  expect(refresh.request.headers).toEqual({ 'x-tavik-client': 'user-ui' })
  await refresh.answer({ session: renewedSession('new') })
  // The copied AUTHORIZATION is gone, not merely joined by a second spelling with the new token.
  expect(app.last('/me').request.headers).toEqual({
    'x-tavik-client': 'user-ui',
    Authorization: 'Bearer new',
  })
  await app.last('/me').answer('me')
  await app.last('/credits').answer('credits')

  expect(await Promise.all([me, credits])).toEqual(['me', 'credits'])
  // Two sendings of each request, one refusal and one repeat, against a single refresh.
  expect([app.count('/me'), app.count('/credits'), app.count(SESSION_REFRESH_PATH)]).toEqual([2, 2, 1])
  expect(app.log).toEqual(['stored new'])
})

test('a request refused with the renewed token starts another refresh', async () => {
  const app = signedIn()
  app.call('/me')
  await app.last('/me').fail(refused())
  await app.last(SESSION_REFRESH_PATH).answer({ session: renewedSession('second') })
  app.call('/credits')
  // This request already carried "Bearer second", which is still the current token, so there is
  // nothing newer to repeat it with.
  await app.last('/credits').fail(refused())
  expect(app.count(SESSION_REFRESH_PATH)).toBe(2)
})

test('a request refused only after the refresh has ended is sent again with the new token', async () => {
  const app = signedIn()
  app.call('/me')
  app.call('/credits')
  await app.last('/me').fail(refused())
  await app.last(SESSION_REFRESH_PATH).answer({ session: renewedSession('second') })
  // It was sent with "Bearer old" while the defaults now hold "Bearer second", and no refresh is
  // open. So it is repeated at once.
  await app.last('/credits').fail(refused())
  expect(app.count(SESSION_REFRESH_PATH)).toBe(1)
  expect(app.last('/credits').request.headers).toMatchObject({ Authorization: 'Bearer second' })
})

test.each([
  {
    name: 'a refused refresh',
    failure: new HttpError('http', 'HTTP 500', { status: 500 }),
    log: ['refresh_failed'],
  },
  {
    name: 'a refresh that ends at a gateway',
    failure: new HttpError('http', 'HTTP 503', { status: 503 }),
    log: [],
  },
  { name: 'a refresh that times out', failure: new HttpError('timeout', 'request timeout 60000ms'), log: [] },
  { name: 'a refresh without a network', failure: new HttpError('network', 'Failed to fetch'), log: [] },
])('$name fails every waiting request and ends the session only on an answer', async ({ failure, log }) => {
  const app = signedIn()
  const outcomes = [app.call('/me'), app.call('/credits')]
  await app.last('/me').fail(refused())
  await app.last('/credits').fail(refused())
  await app.last(SESSION_REFRESH_PATH).fail(failure)
  // Both get the failure of the refresh, not their own 401. The log has at most one entry because
  // the shared refresh ends the session, not each waiting request.
  expect(await Promise.all(outcomes)).toEqual([failure, failure])
  expect(app.log).toEqual(log)
})

// The last body has an access token but neither refresh token nor actor, so it is refused as a
// whole. That error is no HttpError and therefore counts as an answer, which ends the session.
test.each([undefined, {}, { session: { accessToken: 'new' } }])(
  'an answer without a session counts as a failed refresh: %j',
  async body => {
    const app = signedIn()
    const outcome = app.call('/me')
    await app.last('/me').fail(refused())
    await app.last(SESSION_REFRESH_PATH).answer(body)
    expect(await outcome).toBeInstanceOf(Error)
    expect(app.log).toEqual(['refresh_failed'])
    expect(app.count('/me')).toBe(1)
  },
)

test('without a refresh token each request fails with its own refusal, and the session ends once', async () => {
  const app = signedIn({ refreshToken: null })
  const outcomes = [app.call('/me'), app.call('/credits')]
  const refusals = [refused(), refused()]
  // Not awaited, so both refusals are in before the refresh finds that it has no token, and both
  // wait for its outcome.
  app.last('/me').fail(refusals[0])
  await app.last('/credits').fail(refusals[1])
  const failures = await Promise.all(outcomes)
  expect(failures[0]).toBe(refusals[0])
  expect(failures[1]).toBe(refusals[1])
  // The first request to wake ends the session and so raises the number; the second sees that and
  // only passes on its refusal.
  expect(app.log).toEqual(['missing_refresh_token'])
})

test('a second refusal ends the session; another failure of the repeated request does not', async () => {
  const app = signedIn()
  const outcomes = [app.call('/me'), app.call('/credits')]
  await app.last('/me').fail(refused())
  await app.last('/credits').fail(refused())
  await app.last(SESSION_REFRESH_PATH).answer({ session: renewedSession('new') })
  const broken = new HttpError('http', 'HTTP 500', { status: 500 })
  // Comes before the second 401, which ends the session and changes the number.
  await app.last('/credits').fail(broken)
  expect(app.log).toEqual(['stored new'])
  const refusedAgain = refused()
  await app.last('/me').fail(refusedAgain)
  expect(app.log).toEqual(['stored new', 'replayed_unauthorized'])
  const failures = await Promise.all(outcomes)
  expect(failures[0]).toBe(refusedAgain)
  expect(failures[1]).toBe(broken)
})

// Places the new login at three points, each guarded by its own look at the session number.
test.each([
  {
    when: 'before the refusal',
    async run(app: ReturnType<typeof signedIn>, refusal: HttpError) {
      app.signInAsSomeoneElse()
      await app.last('/me').fail(refusal)
      // The number is compared before a refresh is begun, so the next person's refresh token isn't
      // spent on this request.
      expect(app.count(SESSION_REFRESH_PATH)).toBe(0)
    },
  },
  {
    when: 'before the refresh is answered',
    async run(app: ReturnType<typeof signedIn>, refusal: HttpError) {
      await app.last('/me').fail(refusal)
      app.signInAsSomeoneElse()
      // The renewed session belongs to the earlier login. Storing it would overwrite the new one,
      // so the log must stay empty.
      await app.last(SESSION_REFRESH_PATH).answer({ session: renewedSession('new') })
    },
  },
  {
    when: 'before the refresh is refused',
    async run(app: ReturnType<typeof signedIn>, refusal: HttpError) {
      await app.last('/me').fail(refusal)
      app.signInAsSomeoneElse()
      // Without a look at the number first, this 401 would end the session of the person who has
      // just signed in.
      await app.last(SESSION_REFRESH_PATH).fail(refused())
    },
  },
])('a login $when leaves the new session alone and repeats nothing', async ({ run }) => {
  const app = signedIn()
  const outcome = app.call('/me')
  const refusal = refused()
  await run(app, refusal)
  // The request's own refusal comes back, even where the refresh failed with another 401.
  expect(await outcome).toBe(refusal)
  expect(app.count('/me')).toBe(1)
  expect(app.log).toEqual([])
})

test('a request of the next login never waits for the refresh of the one before', async () => {
  const app = signedIn()
  app.call('/me')
  await app.last('/me').fail(refused())
  const earlierRefresh = app.last(SESSION_REFRESH_PATH)
  app.signInAsSomeoneElse()
  const next = app.call('/credits')
  await app.last('/credits').fail(refused())
  // A refresh is shared only within one session number: the open one belongs to 1 and this request
  // to 2.
  expect(app.count(SESSION_REFRESH_PATH)).toBe(2)
  // When the earlier refresh ends, it may clear only its own entry; the later one must stay open
  // for others to join.
  await earlierRefresh.answer({ session: renewedSession('of the first') })
  app.call('/gifts')
  await app.last('/gifts').fail(refused())
  // Still two, since this request joined the second refresh. Had the first cleared the entry,
  // there would be three.
  expect(app.count(SESSION_REFRESH_PATH)).toBe(2)
  await app.last(SESSION_REFRESH_PATH).answer({ session: renewedSession('of the second') })
  await app.last('/credits').answer('credits')
  expect(await next).toBe('credits')
  expect(app.log).toEqual(['stored of the second'])
})

// Each row fails a different condition for a refresh: a bearer token was sent, the address isn't
// the refresh itself, and the status is 401.
test.each([
  { name: 'a request sent signed out', options: { headers: {} }, failure: refused() },
  { name: 'the refresh itself', options: { url: BASE + SESSION_REFRESH_PATH }, failure: refused() },
  { name: 'a forbidden request', options: {}, failure: new HttpError('http', 'HTTP 403', { status: 403 }) },
])('$name is passed on without a refresh', async ({ options, failure }) => {
  const app = signedIn()
  const outcome = app.call('/me', options)
  await app.last(options.url ? SESSION_REFRESH_PATH : '/me').fail(failure)
  expect(await outcome).toBe(failure)
  expect(app.log).toEqual([])
})

test('a refresh started in the background speaks up once a visible request waits for it', async () => {
  const app = signedIn()
  app.call('/poll', { quiet: true })
  await app.last('/poll').fail(refused())
  // The refresh reads this from shared state each time it is asked, so the value can still change
  // after sending.
  expect(app.last(SESSION_REFRESH_PATH).request.quiet).toBe(true)
  app.call('/me')
  await app.last('/me').fail(refused())
  // The same request object as above now answers false. One visible request is enough, and a later
  // quiet one can't silence it again.
  expect(app.last(SESSION_REFRESH_PATH).request.quiet).toBe(false)
})
