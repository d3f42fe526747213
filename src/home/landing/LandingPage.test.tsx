/*
 * Tests the start of the app in two ways. The first test mounts the real landing page on a page
 * stack, with a storage that answers on command, to see that the splash waits and then leads on
 * once. The table below it checks the decision itself, `landingTarget`, without rendering.
 */
import { act, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { pageStack } from '@/pagestack/pageStack.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CHAT_PAGE_PATH, HOME_PAGE_PATH, LANDING_PAGE_PATH, LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { landingTarget } from './landingTarget.ts'

/**
 * `vi.mock` is moved above the imports, so what its factory uses has to be hoisted too.
 */
const storage = vi.hoisted(() => {
  let answer = (_: string) => {}
  // The executor runs at once, so `answer` is already the promise's `resolve` when it is returned
  // below.
  const session = new Promise<string>(resolve => {
    answer = resolve
  })
  return { session, answer }
})

vi.mock('@/platform/kvStore.ts', () => ({
  kvStore: { get: () => storage.session, set: async () => {}, remove: async () => {} },
}))

test('the splash stands until the stored session is read, and leads on once', async () => {
  const replace = vi.spyOn(routeNavigator, 'replace')
  const page = (path: string, load: () => Promise<{ default: () => React.ReactNode }>) => ({
    path,
    title: '',
    load,
  })
  // Both pages load lazily, as in the app; the long timeout further down leaves time for the
  // import of the landing page.
  pageStack.start({
    routes: [
      page(LANDING_PAGE_PATH, () => import('./LandingPage.tsx')),
      page(LOGIN_PAGE_PATH, async () => ({ default: () => <p>登录页</p> })),
    ],
    notFound: () => LANDING_PAGE_PATH,
  })
  render(<PageStackView />)
  await screen.findByLabelText('塔维，你的人生顾问', undefined, { timeout: 20_000 })
  expect(replace).not.toHaveBeenCalled()

  // Signed out by hand and without a token, the session leads to the login page.
  await act(async () => storage.answer(JSON.stringify({ state: { manualLoggedOut: true }, version: 1 })))
  await screen.findByText('登录页')
  expect(replace).toHaveBeenCalledExactlyOnceWith(LOGIN_PAGE_PATH, undefined)
  // The landing page was replaced, not covered, so there is no way back to the splash.
  expect(pageStack.pages()).toHaveLength(1)
})

test.each([
  ['h5', 'token', false, HOME_PAGE_PATH],
  ['h5', null, true, LOGIN_PAGE_PATH],
  ['weapp', 'token', true, HOME_PAGE_PATH],
  ['weapp', null, true, CHAT_PAGE_PATH],
  ['weapp', null, false, 'auto-login'],
] as const)('in %s with the token %j, signed out by hand: %j, the start leads to %s', (...line) => {
  // Without a token, `manualLoggedOut` makes the difference in weapp: true leads to the chat,
  // false to 'auto-login', which is a signal and not a path.
  const [environment, token, manualLoggedOut, target] = line
  expect(landingTarget(environment, token, manualLoggedOut)).toBe(target)
})
