/*
 * Starts the real session wiring once on top of a stubbed fetch, then checks what a login, a
 * refresh, a logout or a failed request does to the default headers, query cache, invite code,
 * page stack and toast. These are shared by the tests, so beforeEach signs anna in again with
 * token a1, one cached query and an empty toast title. A test changes the server by putting
 * another answer under a path, and can read the requests made since then from the log.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { notices } from '@/pagestack/toast.ts'
import { apiConfig } from '@/platform/http/apiConfig.ts'
import { httpClient } from '@/platform/http/httpClient.ts'
import { INVITE_PAGE_PATH, LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useInviteStore } from './inviteStore.ts'
import { keepForAuthor, readKept } from './keptForAuthor.ts'
import { logoutManually, registerLogoutCleanup, registerPersonalData } from './logout.ts'
import { queryClient } from './queryClient.ts'
import { queryKeys } from './queryKeys.ts'
import { useSessionStore } from './sessionStore.ts'
import { startSessionWiring } from './sessionWiring.ts'
import { loadInviteCode } from './syncInviteCode.ts'

/**
 * A function rather than a Response, because a body can be read only once and each request needs a
 * fresh one.
 */
type Answer = () => Response | Promise<Response>

/** What the server says, by path; 404 to everything else. */
const answers = new Map<string, Answer>()
/**
 * Method, path and Authorization of each fetch, joined by spaces; without that header the entry
 * ends in a space.
 */
const calls: string[] = []

const session = () => useSessionStore.getState()
const answer = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status })
/**
 * Gives promise chains that a store change has started, such as the invite code request, time to
 * run out.
 */
const settled = () => new Promise(resolve => setTimeout(resolve, 5))

beforeAll(() => {
  vi.stubGlobal('fetch', async (url: string, { method, headers }: RequestInit) => {
    // Answers are found by the bare path, so the base URL and the query are cut off:
    // '/v1/me/x?a=1' finds '/v1/me/x'.
    const path = url.replace(apiConfig.baseUrl, '').replace(/\?.*/, '')
    calls.push([method, path, new Headers(headers).get('Authorization')].join(' '))
    return answers.get(path)?.() ?? answer({}, 404)
  })
  const page = (path: string) => ({ path, title: '', load: async () => ({ default: () => null }) })
  pageStack.start({
    routes: [page(INVITE_PAGE_PATH), page(LOGIN_PAGE_PATH)],
    notFound: () => INVITE_PAGE_PATH,
  })
  // Once for all tests, since another start would add the store subscriptions a second time.
  startSessionWiring()
})

beforeEach(async () => {
  answers.clear()
  // Has to be there before setSession, whose token makes the wiring ask for the code.
  answers.set('/v1/me/invite-code', () => answer({ code: 'ANNA' }))
  pageStack.replace(`${INVITE_PAGE_PATH}?from=x`)
  session().setSession('anna', 'a1', 'refresh-a')
  await settled()
  // Comes after the login, which empties the cache if the last test left someone else signed in.
  queryClient.setQueryData(queryKeys.subjectSelf(), 'anna')
  // An empty title means that nothing was said; without it, the toast of an earlier test could
  // still be the current one.
  notices.showToast({ title: '' })
  // Comes last, so that the invite code request of this login isn't counted.
  calls.length = 0
})

test('signing out stops what runs in the user’s name, then forgets them', () => {
  const seen: unknown[] = []
  const unregister = [
    registerLogoutCleanup(() => {
      // A cleanup that throws must not keep the next one from running.
      throw new Error('a stream that is already closed')
    }),
    registerLogoutCleanup(() => seen.push(`streams stop with ${session().token}`)),
    registerPersonalData(() => seen.push(`chat empties with ${session().token}`)),
  ]
  logoutManually()
  for (const stop of unregister) stop()

  // Cleanups still see a1 because they run before the session is cleared; personal data is emptied
  // after it.
  expect(seen).toEqual(['streams stop with a1', 'chat empties with null'])
  expect(session()).toMatchObject({ humanId: null, token: null, refreshToken: null, manualLoggedOut: true })
  expect(apiConfig.defaultHeaders).toEqual({ 'x-tavik-client': 'user-ui' })
  expect(useInviteStore.getState().code).toBeNull()
  expect(queryClient.getQueryCache().getAll()).toEqual([])
})

test('an expired token is renewed without anyone noticing', async () => {
  // Used up in order: the 401 sets off the refresh, the repeated request gets the profile, and a
  // third one would get a 500.
  const answersToProfile = [answer({}, 401), answer({ gender: 'male' })]
  answers.set('/v1/me/profile/overview', () => answersToProfile.shift() ?? answer({}, 500))
  answers.set('/v1/channel/session/refresh', () =>
    answer({
      session: {
        accessToken: 'a2',
        refreshToken: 'refresh-a2',
        actor: { tavikUserId: 'anna', boundOrgId: 'org' },
      },
    }),
  )
  expect(await apiClient.getProfile()).toEqual({ gender: 'male' })
  expect(session()).toMatchObject({ token: 'a2', refreshToken: 'refresh-a2', boundOrgId: 'org' })
  expect(apiConfig.defaultHeaders.Authorization).toBe('Bearer a2')
  // renewSession leaves sessionNumber as it is, so the wiring sees no login and the cache stays.
  expect(queryClient.getQueryData(queryKeys.subjectSelf())).toBe('anna')
  expect(notices.current().toast?.title).toBe('')
})

test('a session that can’t be renewed ends on the login page, with the way back', async () => {
  answers.set('/v1/me/profile/overview', () => answer({}, 401))
  answers.set('/v1/channel/session/refresh', () => answer({}, 401))
  // The session has already ended when the caller gets its 401, so the checks below wait for
  // nothing.
  await expect(apiClient.getProfile()).rejects.toMatchObject({ status: 401 })
  expect(pageStack.top()).toMatchObject({
    path: LOGIN_PAGE_PATH,
    query: { redirect: `${INVITE_PAGE_PATH}?from=x` },
  })
  expect(session()).toMatchObject({ token: null, manualLoggedOut: false })
  expect(queryClient.getQueryCache().getAll()).toEqual([])
  expect(notices.current().toast?.title).toBe('登录状态已失效，请重新登录')
})

test('a login page that is open when the session ends stays as it is', async () => {
  pageStack.replace(`${LOGIN_PAGE_PATH}?inviteCode=BEN`)
  const loginPage = pageStack.top()
  answers.set('/v1/me/profile/overview', () => answer({}, 401))
  answers.set('/v1/channel/session/refresh', () => answer({}, 401))
  await expect(apiClient.getProfile()).rejects.toMatchObject({ status: 401 })
  expect(session().token).toBeNull()
  // toBe asks for the very same object: a fresh login page with the same path would fail.
  expect(pageStack.top()).toBe(loginPage)
})

test('someone else’s login finds nothing of the person before, the same person’s everything', () => {
  // This raises sessionNumber too; the cache stays because humanId is the same.
  session().setSession('anna', 'a2', 'refresh-a')
  expect(queryClient.getQueryData(queryKeys.subjectSelf())).toBe('anna')
  session().setSession('ben', 'b1', 'refresh-b')
  expect(queryClient.getQueryData(queryKeys.subjectSelf())).toBeUndefined()
  expect(useInviteStore.getState().code).toBeNull()
})

test.each([
  {
    name: 'renews the tokens of the same person',
    stored: { humanId: 'anna', token: 'a2', refreshToken: 'refresh-a2', manualLoggedOut: false },
    keepsData: true,
  },
  {
    name: 'signs someone else in',
    stored: { humanId: 'ben', token: 'b1', refreshToken: 'refresh-b', manualLoggedOut: false },
    keepsData: false,
  },
  {
    name: 'signs out by hand',
    stored: { humanId: null, token: null, refreshToken: null, manualLoggedOut: true },
    keepsData: false,
  },
])('another tab that $name does so here', async ({ stored, keepsData }) => {
  const { sessionNumber } = session()
  const text = JSON.stringify({ state: stored, version: 1 })
  localStorage.setItem('tavik.session', text)
  // Browsers send this event only to the other tabs, not to the one that wrote, so the test sends
  // it itself.
  window.dispatchEvent(new StorageEvent('storage', { key: 'tavik.session' }))
  await settled()
  expect(session()).toMatchObject(stored)
  expect(apiConfig.defaultHeaders.Authorization).toBe(stored.token ? `Bearer ${stored.token}` : undefined)
  expect(queryClient.getQueryData(queryKeys.subjectSelf())).toBe(keepsData ? 'anna' : undefined)
  // followStored counts a login unless the same person just has a new token: a1 to a2 for anna
  // keeps the number, ben's b1 or null raises it.
  expect(session().sessionNumber === sessionNumber).toBe(keepsData)
  // Another text would set the tabs off against each other.
  expect(localStorage.getItem('tavik.session')).toBe(text)
})

test('what a visitor has begun is still there when they have signed in', () => {
  logoutManually()
  // The token before ben's login is null, so it is no takeover and the cache isn't emptied.
  queryClient.setQueryData(queryKeys.subjectSelf(), 'begun')
  session().setSession('ben', 'b1', 'refresh-b')
  expect(queryClient.getQueryData(queryKeys.subjectSelf())).toBe('begun')
})

test('an invite code that arrives for the person before is neither kept nor made', async () => {
  let answerAnna = (_: Response) => {}
  answers.set('/v1/me/invite-code', () => new Promise(resolve => (answerAnna = resolve)))
  // The same person, but a new sessionNumber, so the code is asked for again and this time the
  // answer hangs.
  session().setSession('anna', 'a2', 'refresh-a')
  await settled()
  answers.set('/v1/me/invite-code', () => answer({ code: 'BEN' }))
  session().setSession('ben', 'b1', 'refresh-b')
  await settled()
  // A null invite would lead to making a code, but the sessionNumber has moved on and is checked
  // first, so no third call follows.
  answerAnna(answer(null))
  await settled()
  expect(useInviteStore.getState().code).toBe('BEN')
  expect(calls).toEqual(['GET /v1/me/invite-code Bearer a2', 'GET /v1/me/invite-code Bearer b1'])
})

test('a new account gets one invite code, however many pages want it', async () => {
  // The null sends requestInviteCode on to make a code, which takes the second answer; one more
  // call would get a 500.
  const codes = [answer(null), answer({ code: 'NEW' })]
  answers.set('/v1/me/invite-code', () => codes.shift() ?? answer({}, 500))
  session().setSession('carl', 'c1', 'refresh-c')
  // The login has already started a load for this sessionNumber, and this call joins it instead of
  // using up another answer.
  await expect(loadInviteCode()).resolves.toBe('NEW')
  expect(useInviteStore.getState().code).toBe('NEW')
})

// Rows without a toast expect silence. Several stand beside a near miss that must still speak:
// upgrade-quote is silent and upgrade-quotes isn't, and a handoff's checkout is silent while the
// handoff itself isn't.
test.each([
  { path: '/v1/me/profile/overview', status: 500, toast: '服务暂时不可用，请稍后重试（错误码：HTTP_500）' },
  { path: '/v1/me/x', status: 409, code: 'PLAN', toast: 'HTTP 409（错误码：PLAN）' },
  { path: '/v1/me/x', status: 409, code: 'REPORT_CARD_INSUFFICIENT' },
  { path: '/v1/me/x', status: 400, code: 'VOICE_STT_NO_SPEECH' },
  { path: '/v1/me/x', status: 403, code: 'ACCOUNT_BANNED' },
  { path: '/v1/me/x', status: 410, code: 'RITUAL_RUN_NOT_ACTIVE' },
  { path: '/v1/shared-reports/t/full', status: 410 },
  { path: '/v1/shared-reports/t/full', status: 404, toast: 'HTTP 404（错误码：HTTP_404）' },
  { path: '/v1/me/billing/payment-transactions/t/explicit-cancel', status: 404 },
  { path: '/v1/me/billing/payment-handoffs/claim', status: 500 },
  { path: '/v1/me/billing/payment-handoffs/h/checkout', status: 500 },
  { path: '/v1/me/billing/payment-handoffs/h', status: 404, toast: 'HTTP 404（错误码：HTTP_404）' },
  { path: '/v1/channel/h5/otp/send', status: 429 },
  { path: '/v1/channel/weapp/otp/verify', status: 400 },
  { path: '/v1/channel/wechat/phone', status: 400 },
  { path: '/v1/channel/h5/password/verify', status: 429, toast: 'HTTP 429（错误码：HTTP_429）' },
  { path: '/v1/report-card-gifts/lookup', status: 500 },
  { path: '/v1/me/report-card-gifts/resolve-own', status: 404 },
  { path: '/v1/me/subscription/upgrade-quote', status: 409 },
  { path: '/v1/me/subscription/upgrade-quotes', status: 409, toast: 'HTTP 409（错误码：HTTP_409）' },
])('$status $code at $path says $toast', async ({ path, status, code, toast = '' }) => {
  // JSON leaves out an undefined code, so the body is {} and the toast falls back to the status,
  // as in HTTP_404.
  answers.set(path, () => answer({ code }, status))
  await httpClient.request({ method: 'GET', url: apiConfig.baseUrl + path }).catch(() => {})
  expect(notices.current().toast?.title).toBe(toast)
})

test('what runs in the background fails in silence', async () => {
  // No answer is set for the profile, hence the 404; the quiet client still rejects and only the
  // toast is missing.
  await expect(quietApiClient.getProfile()).rejects.toMatchObject({ status: 404 })
  expect(notices.current().toast?.title).toBe('')
})

test.each([
  {
    name: 'a login that ends by itself leaves what waits on the phone for its author',
    end: 'itself',
    kept: 1,
  },
  { name: 'signing out by hand deletes it', end: 'hand', kept: undefined },
  { name: 'so does another person’s login', end: 'other', kept: undefined },
])('$name', async ({ end, kept }) => {
  // Kept while anna is signed in, which makes her the author.
  await keepForAuthor('tavik.onboarding.unsaved', 1)
  if (end === 'hand') logoutManually()
  else session().clear()
  if (end === 'other') session().setSession('ben', 'b1', 'refresh-b')
  await settled()
  // With nobody or ben signed in the value can't be read, whether or not it still exists.
  expect(await readKept('tavik.onboarding.unsaved')).toBeUndefined()
  session().setSession('anna', 'a2', 'refresh-a')
  // Anna's return tells hidden from deleted: 1 if it was only out of reach, undefined if it is
  // gone.
  expect(await readKept('tavik.onboarding.unsaved')).toBe(kept)
})
