/*
 * Derives what the composer displays from the chat store and the page's place: quote, prefill,
 * retry bar and placeholder. It only reads. The store holds one pending item of each sort, so each
 * is matched against the page's conversation before it is shown.
 */
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import type { ComposerPrefill, PendingSendRetry } from '@/chat/engine/store/pendingRequests.ts'
import type { ChatPageState, ChatPlace } from '../ChatPageState.ts'

// What the composer shows. `conversationId` is that of the page: `useChatPage(shownConversationId)`.

type Id = string | null | undefined

export const shownConversationId = ({ place }: Pick<ChatPageState, 'place'>): string | null =>
  place.kind === 'conversation' ? place.conversationId : null

/**
 * An item without an id is bound to nothing and shows on any page. One bound to 'c1' is hidden on
 * 'c2', and also while the page has no conversation and passes null.
 */
export const isBoundElsewhere = (boundId: Id, currentId: Id) => Boolean(boundId) && boundId !== currentId

export function composerQuote(chat: ChatStoreState, conversationId: Id) {
  return isBoundElsewhere(chat.pendingQuoteConversationId, conversationId) ? null : chat.pendingQuote
}

/** The text that another page has prepared for this conversation; it is sent ahead of what is typed. */
export function composerPrefill(chat: ChatStoreState, conversationId: Id): ComposerPrefill | null {
  const isElsewhere = isBoundElsewhere(chat.pendingComposerPrefillConversationId, conversationId)
  return isElsewhere ? null : chat.pendingComposerPrefill
}

export function shownSendRetry(chat: ChatStoreState, conversationId: Id): PendingSendRetry | null {
  const retry = chat.pendingSendRetry
  // Without a retry the optional id is undefined, which counts as unbound, so the null itself is
  // returned.
  return isBoundElsewhere(retry?.conversationId, conversationId) ? null : retry
}

const MEDIA_NAMES = { voice: '语音', images: '图片' } as const

/**
 * Media wins over a quote: pictures with a quote are still '图片', giving '图片未发出,点此重发'.
 */
const unsentName = ({ media, quote }: PendingSendRetry) =>
  media ? MEDIA_NAMES[media] : quote ? '带引用的提问' : '提问'

export const sendRetryText = (retry: PendingSendRetry) => `${unsentName(retry)}未发出,点此重发`
export const sendRetryLabel = (retry: PendingSendRetry) => `重发上一条${unsentName(retry)}`

export function hasComposerContent(chat: ChatStoreState, conversationId: Id): boolean {
  // Spaces alone don't count, but a prefill for this conversation does, even with an empty field.
  return chat.composing.trim() !== '' || composerPrefill(chat, conversationId) !== null
}

export function composerPlaceholder(place: ChatPlace, isBanned: boolean): string {
  if (isBanned) return '账号已被封禁'
  switch (place.kind) {
    case 'preparing':
      return '正在准备会话...'
    case 'failed':
      return '会话准备失败'
    case 'none':
      return ''
    default:
      return '跟老师说说…'
  }
}
