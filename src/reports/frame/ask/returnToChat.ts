import type { ReportSource } from '@/chat/engine/followups/reportSources.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CHAT_PAGE_PATH, HOME_PAGE_PATH } from '@/shared/pagePaths.ts'

/** To the chat page below this one, which shows its conversation still; else to a new one with that of the ids. */
export function returnToChat(ids: Partial<ReportSource> = {}) {
  const distance = distanceToChat()
  if (distance > 0) return routeNavigator.back(distance)
  // Home lies below the new one, so that the phone's back button doesn't leave the app.
  routeNavigator.reLaunch(HOME_PAGE_PATH)
  routeNavigator.push(CHAT_PAGE_PATH, { ...chatParams(ids), prevTab: 'home' })
}

/** How many pages lie above the nearest chat page, the one on top among them; 0 without a chat page below it. */
export function distanceToChat(): number {
  const below = pageStack.pages().slice(0, -1).reverse()
  return below.findIndex(({ path }) => path === CHAT_PAGE_PATH) + 1
}

export function chatParams({ conversationId, spaceId, agentInstanceId }: Partial<ReportSource>) {
  return {
    ...(conversationId && { conversationId }),
    ...(spaceId && { spaceId }),
    ...(agentInstanceId && { agentInstanceId }),
  }
}
