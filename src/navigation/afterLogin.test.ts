/*
 * Covers the way from a sign-in to the page that opens next. It checks the choice between
 * onboarding and the wanted page, the notice of signup credits, the cleaning of a redirect, the
 * outcomes of a sign-in through another app, and whether a page may be reopened by somebody else.
 * The profile request is replaced by a spy, while session and notice live in the real modules, so
 * tests set or use up that state themselves.
 */
import { expect, test, vi } from 'vitest'
import { apiClient } from '@/api/apiClient.ts'
import { AuthPhoneRequiredError } from '@/platform/AuthPhoneRequiredError.ts'
import type { AuthResponse } from '@/shared/AuthSession.ts'
import {
  CHAT_PAGE_PATH,
  HOME_PAGE_PATH,
  INVITE_PAGE_PATH,
  ONBOARDING_PAGE_PATH,
  PAYMENT_HANDOFF_PAGE_PATH,
} from '@/shared/pagePaths.ts'
import { noteEndedLogin } from '@/state/endedLogin.ts'
import { readKept } from '@/state/keptForAuthor.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { attemptLogin } from './attemptLogin.ts'
import { ownWayBack } from './ownWayBack.ts'
import { routeAfterLogin } from './routeAfterLogin.ts'
import { safeRedirectPath } from './safeRedirectPath.ts'
import { consumeSignupCreditsNotice } from './signupCreditsNotice.ts'

const session = { accessToken: 'a', refreshToken: 'r', actor: { tavikUserId: 'u', boundOrgId: null } }
const newUser: AuthResponse = { session, isNewUser: true, signupGrantedCredits: '300' }

// Only a gender of null leads to the onboarding; a profile without the field, or no profile at
// all, opens the wanted page. Credits are expected only in the first row, because they are
// remembered just for an onboarding without a redirect.
test.each([
  {
    name: 'a new user',
    gender: null,
    redirect: HOME_PAGE_PATH,
    opens: { path: ONBOARDING_PAGE_PATH },
    credits: '300',
  },
  {
    name: 'a new user with somewhere to go',
    gender: null,
    redirect: INVITE_PAGE_PATH,
    opens: { path: ONBOARDING_PAGE_PATH, params: { redirect: INVITE_PAGE_PATH } },
  },
  {
    name: 'a known user',
    gender: 'male',
    redirect: `${CHAT_PAGE_PATH}?a=1`,
    opens: { path: `${CHAT_PAGE_PATH}?a=1` },
  },
  {
    name: 'a user whose profile says nothing',
    redirect: INVITE_PAGE_PATH,
    opens: { path: INVITE_PAGE_PATH },
  },
  { name: 'a login offline', offline: true, redirect: HOME_PAGE_PATH, opens: { path: HOME_PAGE_PATH } },
])('$name goes on to $opens', async ({ gender, offline, redirect, opens, credits }) => {
  const getProfile = vi.spyOn(apiClient, 'getProfile')
  if (offline) getProfile.mockRejectedValue(new Error('offline'))
  else getProfile.mockResolvedValue({ gender } as Awaited<ReturnType<typeof apiClient.getProfile>>)

  expect(await routeAfterLogin(redirect, newUser)).toEqual(opens)
  expect(consumeSignupCreditsNotice()?.credits).toBe(credits)
  // The first read has emptied the notice, so it can't be told twice, nor leak into the next row.
  expect(consumeSignupCreditsNotice()).toBeUndefined()
})

test.each([true, false])(
  'without an answer about the profile, the next start asks the new: %s',
  async isNewUser => {
    // What the case before has kept would otherwise still be found, and the one that expects
    // nothing would fail.
    localStorage.clear()
    useSessionStore.setState({ humanId: 'anna' })
    vi.spyOn(apiClient, 'getProfile').mockRejectedValue(new Error('offline'))
    await routeAfterLogin(HOME_PAGE_PATH, { session, isNewUser })
    expect((await readKept('tavik.onboarding.unsaved')) !== undefined).toBe(isNewUser)
  },
)

// An encoded path is decoded once, so its inner %26 survives; a path that arrives plain stays as
// it is, since decoding it would turn q=a%26b into two parameters. Broken encoding, a foreign
// host, a missing value and the login and onboarding pages all end at home.
test.each([
  [encodeURIComponent('/pages/chat/index?a=1'), '/pages/chat/index?a=1'],
  [encodeURIComponent('/pages/chat/index?q=a%26b'), '/pages/chat/index?q=a%26b'],
  ['/pages/chat/index?q=a%26b', '/pages/chat/index?q=a%26b'],
  ['/pages/chat/index?q=%', '/pages/chat/index?q=%'],
  ['/pages/login/index?redirect=x', HOME_PAGE_PATH],
  ['/pages/onboarding-gender/index', HOME_PAGE_PATH],
  ['/pages/onboarding/index', HOME_PAGE_PATH],
  ['https://evil.example/pages/chat/index', HOME_PAGE_PATH],
  ['%E0%A4%A', HOME_PAGE_PATH],
  [undefined, HOME_PAGE_PATH],
])('the way back %j leads to %s', (value, path) => {
  expect(safeRedirectPath(value)).toBe(path)
})

test('a sign-in through another app has one of three outcomes', async () => {
  const signIn = vi.fn().mockResolvedValue('credential')
  expect(await attemptLogin(signIn, '', 'share', false, null)).toEqual({
    kind: 'authed',
    credential: 'credential',
  })
  // The empty invite code, the false and the null are left out of the parameters, not passed on as
  // empty values.
  expect(signIn).toHaveBeenCalledWith({ shareToken: 'share' })

  // Throws before there is any promise; the call stands inside the try of attemptLogin, so this
  // ends in an outcome just as a rejection does.
  const failWith = (failure: unknown) =>
    attemptLogin(() => {
      throw failure
    })
  expect(await failWith(new AuthPhoneRequiredError('t'))).toEqual({ kind: 'need_phone', loginTicket: 't' })
  expect(await failWith(new Error('未实装'))).toEqual({ kind: 'error', message: '未实装' })
  // A thrown string is no Error and has no message to show, so the general text stands in.
  expect(await failWith('oops')).toEqual({ kind: 'error', message: '登录失败，请重试或用短信验证码登录' })
})

// The default owner applies only where the row names none: an explicit null stays null and stands
// for a login whose owner is unknown.
test.each([
  { name: 'its owner', humanId: 'anna', address: INVITE_PAGE_PATH, path: INVITE_PAGE_PATH },
  { name: 'somebody else', humanId: 'ben', address: INVITE_PAGE_PATH, path: HOME_PAGE_PATH },
  {
    name: 'somebody else who pays what was handed over',
    humanId: 'ben',
    address: `${PAYMENT_HANDOFF_PAGE_PATH}?t=1`,
    path: `${PAYMENT_HANDOFF_PAGE_PATH}?t=1`,
  },
  {
    name: 'anybody, where an earlier version didn’t store whose login it was',
    humanId: 'ben',
    owner: null,
    address: INVITE_PAGE_PATH,
    path: INVITE_PAGE_PATH,
  },
])('after a login has ended, its page is there for $name', ({ humanId, owner = 'anna', address, path }) => {
  useSessionStore.setState({ humanId: owner })
  noteEndedLogin(address)
  expect(ownWayBack(address, humanId)).toBe(path)
})
