import type { ImageSource } from '@/platform/imagePicker.ts'
import type { ChatPageState } from './ChatPageState.ts'
import type { ConversationRowModel } from './conversationRows.ts'
import type { MessageList, ScrollMetrics } from './MessageList.ts'
import type { SendTextOptions } from './SendTextOptions.ts'

/**
 * The logic of the chat page. The page makes one session and opens it while it is mounted; its components
 * select from `useChatStore` (the conversation's content) and from `usePage`, and call what stands here.
 *
 * Selectors for both stores: `composerViews.ts` (quote bar, retry bar, pending question, whether something
 * can be sent), `messageViews.ts` (typing, queued, last answer), `chatHeaderTitle.ts`, `conversationRows.ts`
 * (the panel's model), `messageWindow.ts` (blocks of history).
 */
export interface ChatSession {
  /** A hook that takes a selector, as `useChatStore` does. */
  usePage: { <T>(select: (page: ChatPageState) => T): T; getState(): ChatPageState }

  /** For as long as the page is mounted; the answer closes the session. */
  open(): () => void
  /** The page is in front again, after another page or another app. */
  pageShown(): void

  /** The send button and the keyboard's send key: the composer's text with its quote and prefill. */
  submitComposer(): Promise<boolean>
  /** A text that isn't the composer's, such as a suggestion. True once the server has it. */
  sendText(text: string, options?: SendTextOptions): Promise<boolean>
  /** Lets the user choose up to nine pictures and sends them. Ends when the picker has closed. */
  pickImages(sources?: readonly ImageSource[]): Promise<void>
  retryPendingSend(): Promise<boolean>
  dismissPendingSendRetry(): void
  dismissComposerPrefill(): void
  /** Every change of the composer's text. */
  typeText(text: string): void
  /** The address of a picture in the conversation; null when there is none. */
  resolveAttachmentImageUrl(fileId: string): Promise<string | null>

  /** The scrolling element, while it is mounted: `domMessageList(element)` reads a real one. */
  attachList(list: MessageList): () => void
  handleListScroll(metrics: ScrollMetrics): void
  /** To the newest end; everything counts as read. */
  stickToBottom(): void

  openPanel(): void
  closePanel(): void
  pickConversation(row: ConversationRowModel): void
  startDraftConversation(): void
  /** False when it failed; the user has been told. */
  renameConversationRow(row: ConversationRowModel, title: string): Promise<boolean>
  deleteConversationRow(row: ConversationRowModel): Promise<boolean>
}
