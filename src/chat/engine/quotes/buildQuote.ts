/*
 * Builds quotes from messages, pictures, reports and articles. Text is cleaned, collapsed to one
 * line and cut before it is judged empty. The report builders form a chain: a card is reduced to a
 * reference, that is checked for completeness, and the source message and lock are added last.
 */
import { truncateCodePoints } from '@/shared/graphemes.ts'
import type { ChatCard } from '../cards/ChatCard.ts'
import type { ChatMessageRecord } from '../messages/ChatMessageRecord.ts'
import type { ImageAttachment } from '../messages/ImageAttachment.ts'
import { plainVisibleText } from '../messages/visibleText.ts'
import type { ChatQuote } from './ChatQuote.ts'
import { reportRefFromCard } from './reportRefFromCard.ts'

// Each builder gives null when there is nothing to quote.

export const QUOTE_TEXT_MAX = 4000

export const collapseWhitespace = (text: string) => text.replace(/\s+/g, ' ').trim()

/**
 * Collapsing comes first, so runs of spaces and line breaks don't use up the limit.
 */
const quotedText = (text: string) => truncateCodePoints(collapseWhitespace(text), QUOTE_TEXT_MAX)

export function quoteAuthorRole(role: string): ChatQuote['authorRole'] | null {
  if (role === 'user') return 'user'
  return role === 'avatar' ? 'assistant' : null
}

export function messageQuote({
  id,
  role,
  text,
}: Pick<ChatMessageRecord, 'id' | 'role' | 'text'>): ChatQuote | null {
  const authorRole = quoteAuthorRole(role)
  // Markdown has to be stripped while the line breaks are still there, since ruled lines are
  // recognised line by line. A message made of nothing but such lines ends up empty and gives no
  // quote.
  const quoted = quotedText(plainVisibleText(text))
  return authorRole && quoted ? { sourceMessageId: id, kind: 'message', authorRole, text: quoted } : null
}

export function imageQuote({
  sourceMessageId,
  role,
  images,
}: {
  sourceMessageId: string
  role: string
  images: readonly ImageAttachment[]
}): ChatQuote | null {
  const authorRole = quoteAuthorRole(role)
  // Pictures without a file id can't be referred to and are left out. If none remains, there is no
  // quote.
  const sent = images.filter(({ fileId }) => fileId)
  const [first] = sent
  if (!authorRole || !first) return null
  const { mimeType, name } = first
  // The ids cover all remaining pictures, but type and name come from the first of them. With ids
  // missing, 'a', 'b', the quote lists a and b and describes a.
  const image = {
    fileIds: sent.flatMap(({ fileId }) => fileId ?? []),
    ...(mimeType && { mimeType }),
    ...(name && { name }),
  }
  return { sourceMessageId, kind: 'image', authorRole, image }
}

export function reportQuote({
  sourceMessageId,
  skillId,
  artifactId,
  reportId,
  name,
  locked,
}: {
  sourceMessageId: string
  skillId?: string
  artifactId?: string
  reportId?: string
  name?: string
  locked?: boolean
}): ChatQuote | null {
  // An empty artifactId falls back to reportId as well, because `||` is used and not `??`.
  const quote = artifactReportQuote({ skillId, artifactId: artifactId || reportId, name })
  // The lock key is left out entirely when the report isn't locked, as its type allows no false.
  return quote && { sourceMessageId, ...quote, ...(locked && { reportLocked: true }) }
}

/** For a report that isn't quoted from a message. */
export function artifactReportQuote({
  skillId,
  artifactId,
  name,
}: {
  skillId?: string
  artifactId?: string
  name?: string
}): ChatQuote | null {
  if (!skillId || !artifactId || !name) return null
  return { kind: 'report', authorRole: 'assistant', report: { type: skillId, id: artifactId, name } }
}

export function articleQuote(article: { id: string; title: string; body: string }): ChatQuote | null {
  const id = article.id.trim()
  const title = article.title.trim()
  // Unlike a message, the body isn't stripped of Markdown here; it is just collapsed and cut.
  const text = quotedText(article.body)
  return id && title && text
    ? { kind: 'article', authorRole: 'assistant', text, article: { id, title } }
    : null
}

export function reportQuoteFromCard(
  card: ChatCard | null | undefined,
  sourceMessageId: string,
): ChatQuote | null {
  const report = reportRefFromCard(card)
  if (!report) return null
  // The reference calls its id `id`, so it is handed on under the name that reportQuote reads.
  // Coming after the spread, it takes precedence.
  return reportQuote({ sourceMessageId, ...report, artifactId: report.id })
}
