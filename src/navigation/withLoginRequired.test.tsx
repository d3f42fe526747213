/*
 * Checks the login gate around a page with a real page stack, a fake browser and a session store
 * whose storage answers when the test says so. The gated page has to wait for the stored session,
 * send a visitor to the login with a way back, and react to a logout only while it is on top.
 * Session store and storage answer are shared by all the tests, so each of the later ones begins
 * with startAs.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { pageStack } from '@/pagestack/pageStack.ts'
import { HOME_PAGE_PATH, INVITE_PAGE_PATH, LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { logoutManually } from '@/state/logout.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { withLoginRequired } from './withLoginRequired.tsx'

/**
 * vi.mock factories run before the rest of the module, so what they share with the tests must be
 * hoisted too. The empty settle is overwritten once the fake browser is assigned onto this object.
 */
const tab = vi.hoisted(() => ({ settle() {} }))
/**
 * A promise settles once: the first answer counts for the whole run, and later calls of answer
 * change nothing.
 */
const storage = vi.hoisted(() => {
  let answer = (_: string | null) => {}
  const session = new Promise<string | null>(resolve => {
    answer = resolve
  })
  return { session, answer }
})

vi.mock('@/platform/kvStore.ts', () => ({
  kvStore: { get: () => storage.session, set: async () => {}, remove: async () => {} },
}))

vi.mock('@/pagestack/pageStack.ts', async () => {
  const { createPageStack } = await import('@/pagestack/createPageStack.ts')
  const { fakeBrowser } = await import('@/pagestack/fakeBrowser.ts')
  // Assigns into tab instead of making a new object, so that the tests drive the same browser as
  // the page stack.
  const browser = Object.assign(tab, fakeBrowser('/'))
  return { pageStack: createPageStack(browser) }
})

const gated = (path: string, text: string) => {
  const Page = withLoginRequired(() => <p>{text}</p>, path)
  return { path, title: text, load: async () => ({ default: Page }) }
}
const login = { path: LOGIN_PAGE_PATH, title: '登录', load: async () => ({ default: () => <p>登录页</p> }) }

const open = () => pageStack.pages().map(({ fullPath }) => decodeURIComponent(fullPath))
/**
 * A timer fires after the promises that are already waiting, which lets loads and effects finish
 * inside act.
 */
const settled = () => act(() => new Promise<void>(resolve => setTimeout(resolve)))

/**
 * The storage must have answered before the session is set, or the restored state could overwrite
 * it.
 */
async function startAs(who: string | null) {
  storage.answer(null)
  await settled()
  const { setSession, clear } = useSessionStore.getState()
  act(() => (who ? setSession(who, 'token', 'refresh') : clear()))
}

beforeEach(async () => {
  pageStack.start({
    routes: [gated(HOME_PAGE_PATH, '首页'), gated(INVITE_PAGE_PATH, '邀请'), login],
    notFound: () => LOGIN_PAGE_PATH,
  })
  render(<PageStackView />)
  await settled()
})
afterEach(cleanup)

// Has to come first: only here is the storage still unanswered, as startAs settles it for good.
test('the page waits for the stored session, and opens without a visit to the login', async () => {
  act(() => pageStack.replace(HOME_PAGE_PATH))
  await settled()
  expect(screen.queryByText('首页')).toBeNull()
  storage.answer('{"state":{"token":"stored"},"version":1}')
  await settled()
  expect(screen.getByText('首页')).toBeTruthy()
  expect(open()).toEqual([HOME_PAGE_PATH])
})

test('a visitor signs in first and comes back to the page with its query', async () => {
  await startAs(null)
  act(() => pageStack.replace(`${INVITE_PAGE_PATH}?from=x`))
  await settled()
  // The redirect is encoded in the real path; open() decodes it, so the page's own query is
  // readable here.
  expect(open()).toEqual([`${LOGIN_PAGE_PATH}?redirect=${INVITE_PAGE_PATH}?from=x`])
  expect(screen.queryByText('邀请')).toBeNull()
})

test('after a logout only the page on top leads to the login; the covered one does when it is shown', async () => {
  await startAs('anna')
  act(() => pageStack.replace(HOME_PAGE_PATH))
  await settled()
  act(() => pageStack.push(INVITE_PAGE_PATH))
  await settled()
  // The covered page stays rendered under the invite page, so it notices the logout too.
  expect(screen.getByText('首页')).toBeTruthy()

  act(() => logoutManually())
  await settled()
  // Only the top entry was replaced. Home keeps its place in the stack, though its content is gone
  // already.
  expect(open()).toEqual([HOME_PAGE_PATH, `${LOGIN_PAGE_PATH}?redirect=${INVITE_PAGE_PATH}`])
  expect(screen.queryByText('首页')).toBeNull()

  act(() => {
    pageStack.back()
    tab.settle()
  })
  await settled()
  expect(open()).toEqual([`${LOGIN_PAGE_PATH}?redirect=${HOME_PAGE_PATH}`])
})

// The logout and the page's own replace happen in one act. A redirect added by the gate would show
// up as a query behind the login path.
test('a page that leaves for the login by itself keeps its own way', async () => {
  await startAs('anna')
  act(() => pageStack.replace(INVITE_PAGE_PATH))
  await settled()
  act(() => {
    logoutManually()
    pageStack.replace(LOGIN_PAGE_PATH)
  })
  await settled()
  expect(open()).toEqual([LOGIN_PAGE_PATH])
})
