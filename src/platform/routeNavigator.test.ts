/*
 * Runs the navigator against the real page stack and reads the outcome from the stack itself. It
 * also covers the path a login returns to, which depends on the page on top.
 */
import { beforeEach, expect, test } from 'vitest'
import { pageStack } from '@/pagestack/pageStack.ts'
import { CHAT_PAGE_PATH, HOME_PAGE_PATH, LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { currentAuthRedirectPath } from './currentAuthRedirectPath.ts'
import { routeNavigator } from './routeNavigator.ts'

const route = (path: string) => ({ path, title: '', load: async () => ({ default: () => null }) })

beforeEach(() => {
  // The stack starts over with the home page alone, which the expected lists and lengths below
  // count on.
  history.replaceState(null, '', HOME_PAGE_PATH)
  pageStack.start({
    routes: ['/outside', HOME_PAGE_PATH, CHAT_PAGE_PATH, LOGIN_PAGE_PATH].map(route),
    notFound: url => url,
  })
})

test('parameters join the query of the path, a blank as a plus', () => {
  routeNavigator.push(`${CHAT_PAGE_PATH}?draft=1`, { text: '你 a', fresh: true })
  expect(pageStack.top()?.fullPath).toBe(`${CHAT_PAGE_PATH}?draft=1&text=%E4%BD%A0+a&fresh=true`)
  expect(pageStack.top()?.query.text).toBe('你 a')
  // Empty parameters add no question mark, and the replaced page leaves the stack, so two pages
  // remain.
  routeNavigator.replace(CHAT_PAGE_PATH, {})
  expect(pageStack.pages().map(({ fullPath }) => fullPath)).toEqual([HOME_PAGE_PATH, CHAT_PAGE_PATH])
})

test('a page that does not exist changes nothing and throws nothing', () => {
  routeNavigator.push('/pages/nowhere/index')
  expect(pageStack.pages()).toHaveLength(1)
})

test('a login leads back to the page on top, but neither to itself nor out of the pages', () => {
  routeNavigator.push(CHAT_PAGE_PATH, { workspaceId: 'w1' })
  expect(currentAuthRedirectPath()).toBe(`${CHAT_PAGE_PATH}?workspaceId=w1`)
  // The login page on top yields the plain chat path, not the chat page below it with its
  // workspaceId.
  routeNavigator.push(LOGIN_PAGE_PATH, { redirect: '/x' })
  expect(currentAuthRedirectPath()).toBe(CHAT_PAGE_PATH)
  routeNavigator.push('/outside')
  // The argument is the answer for a page on top that no login may return to.
  expect(currentAuthRedirectPath(HOME_PAGE_PATH)).toBe(HOME_PAGE_PATH)
})
