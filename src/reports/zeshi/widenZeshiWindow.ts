import { reportSourceFor } from '@/chat/engine/followups/reportSources.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CHAT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { chatParams } from '../frame/ask/returnToChat.ts'

const WIDE_WINDOW_DAYS = 60

/** Has the chat look for days again, for the same matter but further ahead, in the conversation of the report. */
export function widenZeshiWindow(event: string, query: Readonly<Record<string, string>>) {
  const { artifactId, conversationId, workspaceId } = query
  routeNavigator.replace(CHAT_PAGE_PATH, {
    ...chatParams({ ...reportSourceFor(artifactId), ...(conversationId && { conversationId }) }),
    ...(workspaceId && { workspaceId }),
    intent: 'zeshi',
    zeshiEvent: event,
    zeshiWindowDays: WIDE_WINDOW_DAYS,
  })
}
