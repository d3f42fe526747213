/** What a user turn refers to: an earlier message, its pictures, a report or an article. */
export interface ChatQuote {
  /** The quoted message; it isn't sent with the quote. */
  sourceMessageId?: string
  kind: 'message' | 'image' | 'report' | 'article'
  authorRole: 'user' | 'assistant'
  text?: string
  /** `type` is the skill that wrote it. */
  report?: { type: string; id: string; name: string }
  /** Only for the quote line; not sent either. */
  reportLocked?: true
  image?: { fileIds: readonly string[]; mimeType?: string; name?: string }
  article?: { id: string; title: string }
}
