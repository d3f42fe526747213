import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { createConversationHistory, type HistorySource } from './conversationHistory.ts'
import { createDrawnMessages } from './drawnMessages.ts'
import { createListFollowing } from './listFollowing.ts'
import type { ScrollMetrics } from './MessageScroller.ts'

export type ChatHistory = ReturnType<typeof createHistory>

/** The list of messages: what was said before, how much of it is drawn, and where the user reads. */
export function createHistory(context: ChatControllerContext, source: HistorySource) {
  const drawn = createDrawnMessages(context)
  const following = createListFollowing(context)
  const pages = createConversationHistory(context, {
    ...source,
    drawn,
    onRenewed() {
      following.stickToBottom()
      source.onRenewed()
    },
  })

  return {
    /** The scrolling element, while it is mounted: `domMessageScroller(element)` reads a real one. */
    attachList: following.attach,
    /** Takes the scrolling element itself. */
    handleListScroll({ scrollTop, scrollHeight, clientHeight }: ScrollMetrics) {
      // A covered page has no size.
      if (clientHeight === 0) return
      const offset = Math.abs(scrollTop)
      following.scrolledTo(offset)
      pages.handleScrollFromTop(Math.max(0, scrollHeight - clientHeight - offset), clientHeight)
    },
    /** To the newest end; everything counts as read. */
    stickToBottom: following.stickToBottom,
    stickSoon: following.stickSoon,

    showOutgoing: drawn.showOutgoing,
    changeOutgoing: drawn.changeOutgoing,
    endOutgoing: drawn.endOutgoing,
    refresh: drawn.refresh,

    /** The address of a picture in the conversation; null when there is none. */
    async resolveAttachmentImageUrl(fileId: string): Promise<string | null> {
      const binding = context.shownBinding()
      if (!binding) return null
      const { workspaceId: spaceId, conversationId } = binding
      const answer = await context.quietApi
        .getChatAttachmentImageUrl({ spaceId, conversationId, fileId })
        .catch(() => null)
      return answer?.downloadUrl ?? null
    },

    fillGaps: pages.fillGaps,
    firstPageHandled: pages.firstPageHandled,
    takeUntoldRuns: pages.takeUntoldRuns,

    /** Null for a new conversation, which has no history. */
    open(binding: ChatBinding | null) {
      following.reset()
      pages.open(binding)
    },
    adopt: pages.adopt,
    leave: pages.leave,
    pageShown() {
      pages.retryFirstPage()
      following.recount()
    },
    chatChanged({ chat }: ChatStoreState, { chat: before }: ChatStoreState) {
      if (chat.messages !== before.messages || chat.streamingId !== before.streamingId) drawn.refresh()
      following.contentChanged()
    },
    stop: following.stop,
  }
}
