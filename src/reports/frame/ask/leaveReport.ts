import { reportSourceFor } from '@/chat/engine/followups/reportSources.ts'
import { artifactReportQuote } from '@/chat/engine/quotes/buildQuote.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CHAT_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { ReportRef } from './ReportRef.ts'
import { chatParams, distanceToChat } from './returnToChat.ts'

/** One page back; a report that was opened alone leads to its conversation in the chat. */
export function leaveReport(artifactId: string, conversationId?: string) {
  if (pageStack.pages().length > 1) return routeNavigator.back()
  // The chat opens no conversation without its space and its agent, which only the report can tell.
  const ids = conversationId ? { ...reportSourceFor(artifactId), conversationId } : {}
  routeNavigator.replace(CHAT_PAGE_PATH, chatParams(ids))
}

/** Leaves the report in the composer of the chat that it was opened from, unless a quote is in use there. */
export function quoteReportInChat(report: ReportRef) {
  const { pendingQuote, pendingQuoteConversationId, setPendingQuote } = useChatStore.getState()
  if (pendingQuote && pendingQuoteConversationId) return
  if (pageStack.pages().length > 1 && distanceToChat() !== 1) return
  const quote = artifactReportQuote(report)
  if (quote) setPendingQuote(quote)
}
