import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import { newClientId } from '@/shared/clientId.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import {
  dropEmptyPlaceholderReplies,
  EMPTY_HISTORY_BATCH_MARKS,
  growMessageWindow,
  MESSAGE_WINDOW_SIZE,
  recordHistoryBatch,
  visibleMessageWindow,
  windowCoversAll,
  windowStartId,
} from './messageWindow.ts'

type Messages = readonly ChatMessageRecord[]
type OutgoingMessage = Pick<ChatMessageRecord, 'text' | 'voiceStatus'> & { id?: string; quote?: ChatQuote }

export type DrawnMessages = ReturnType<typeof createDrawnMessages>

/** Keeps the page's list of messages to draw: the newest of the chat store's, and more as the user scrolls. */
export function createDrawnMessages({
  chat,
  clock,
  isInCharge,
  useChatPage,
  patchPage,
}: ChatControllerContext) {
  let windowSize = MESSAGE_WINDOW_SIZE
  /** The user's own messages that the server doesn't have yet. */
  const outgoing = new Map<object, ChatMessageRecord>()
  /** Without a conversation of its own, the page shows nothing of another one. */
  const loaded = (): Messages => (isInCharge() ? chat.getState().chat.messages : [])

  function refresh() {
    const { streamingId } = chat.getState().chat
    const drawn = dropEmptyPlaceholderReplies(visibleMessageWindow(loaded(), windowSize, streamingId))
    patchPage({ messages: [...drawn, ...outgoing.values()] })
  }

  function grow(size: number, before: Messages = loaded()) {
    const { historyMarks } = useChatPage.getState()
    const startId = windowStartId(before, windowSize)
    windowSize = size
    patchPage({ historyMarks: recordHistoryBatch(historyMarks, startId, windowStartId(loaded(), size)) })
    refresh()
  }

  return {
    refresh,

    /** Nobody waits for the network to see what they have said. `turn` stands for it from here on. */
    showOutgoing(turn: object, { quote, ...message }: OutgoingMessage) {
      const now = clock.now()
      // Whoever quotes it mustn't name it to the server, which will know it by another id.
      const { id = `outgoing-${newClientId(now)}` } = message
      outgoing.set(turn, { ...message, id, role: 'user', createdAt: now, outgoing: { quote } })
      refresh()
    },
    /** Nothing where its conversation has been left. */
    changeOutgoing(turn: object, changes: OutgoingMessage) {
      const message = outgoing.get(turn)
      if (!message) return
      outgoing.set(turn, { ...message, ...changes })
      refresh()
    },
    /** It has arrived, or failed: the next refresh leaves it out. */
    endOutgoing(turn: object) {
      outgoing.delete(turn)
    },

    /** For another conversation. */
    reset() {
      windowSize = MESSAGE_WINDOW_SIZE
      outgoing.clear()
      patchPage({ historyMarks: EMPTY_HISTORY_BATCH_MARKS })
      refresh()
    },
    forgetMarks() {
      patchPage({ historyMarks: EMPTY_HISTORY_BATCH_MARKS })
    },

    coversAll: () => windowCoversAll(loaded().length, windowSize),
    drawMore() {
      grow(growMessageWindow(windowSize))
    },
    /** Older messages were loaded: they are drawn too, and the rows in view stay where they are. */
    drawLoaded(before: Messages) {
      const added = loaded().length - before.length
      if (added > 0) grow(windowSize + added, before)
    },
  }
}
