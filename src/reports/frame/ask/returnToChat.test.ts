/*
 * Checks which way leads from a report back to the chat, and when the report is left there as a
 * quote, for several stacks of open pages. The stack and the navigator's moves are mocked, so the
 * choice of a move is tested without any page opening. The chat store is the real one, which is
 * why its quote is cleared before each case.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import type { StackPage } from '@/pagestack/createPageStack.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CHAT_PAGE_PATH, GUASHU_PAGE_PATH, HOME_PAGE_PATH, MY_REPORTS_PAGE_PATH } from '@/shared/pagePaths.ts'
import { quoteReportInChat } from './leaveReport.ts'
import { returnToChat } from './returnToChat.ts'

const report = { skillId: 'skill.liuyao', artifactId: 'r', name: '栖岩解象报告' } as const
/**
 * The paths run from the bottom of the stack to the top, so the last one is the report itself.
 */
const openPages = (paths: string[]) =>
  vi.spyOn(pageStack, 'pages').mockReturnValue(paths.map(path => ({ path }) as StackPage))

beforeEach(() => {
  vi.spyOn(routeNavigator, 'back').mockReturnValue()
  vi.spyOn(routeNavigator, 'reLaunch').mockReturnValue()
  vi.spyOn(routeNavigator, 'push').mockReturnValue()
  useChatStore.getState().setPendingQuote(null)
})

// In the first row the pages below the report are, from the top, the reports list and the chat.
// The chat has index 1 there, hence two steps back, and no quote because the distance isn't 1.
test.each([
  { pages: [CHAT_PAGE_PATH, MY_REPORTS_PAGE_PATH, GUASHU_PAGE_PATH], back: 2, isQuoted: false },
  { pages: [CHAT_PAGE_PATH, GUASHU_PAGE_PATH], back: 1, isQuoted: true },
  { pages: [MY_REPORTS_PAGE_PATH, GUASHU_PAGE_PATH], back: null, isQuoted: false },
  { pages: [GUASHU_PAGE_PATH], back: null, isQuoted: true },
])('from $pages back over $back pages', ({ pages, back, isQuoted }) => {
  openPages(pages)
  returnToChat({ conversationId: 'c', spaceId: undefined })
  if (back) expect(routeNavigator.back).toHaveBeenCalledWith(back)
  else {
    expect(routeNavigator.reLaunch).toHaveBeenCalledWith(HOME_PAGE_PATH)
    expect(routeNavigator.push).toHaveBeenCalledWith(CHAT_PAGE_PATH, { conversationId: 'c', prevTab: 'home' })
  }

  quoteReportInChat(report)
  expect(useChatStore.getState().pendingQuote !== null).toBe(isQuoted)
})

test('a quote that is in use in a conversation stays', () => {
  openPages([GUASHU_PAGE_PATH])
  const inUse: ChatQuote = { kind: 'message', authorRole: 'user', text: '早' }
  // The conversation id is what marks the quote as in use; without it the report, being alone on
  // the stack, would take its place.
  useChatStore.getState().setPendingQuote(inUse, 'c')
  quoteReportInChat(report)
  expect(useChatStore.getState().pendingQuote).toBe(inUse)
})
