/*
 * Converts quotes to and from the metadata of a turn. Outgoing quotes are copied field by field;
 * incoming ones are unknown data and are checked per kind, with null for whatever lacks a required
 * part.
 */
import { isText } from '@/shared/isText.ts'
import { asPlainObject, isNonBlankString, isOneOf, type PlainObject } from '@/shared/values.ts'
import type { ChatQuote } from './ChatQuote.ts'

/** The quote as it travels in the metadata of a turn. */
export function normalizeQuote({ kind, authorRole, text, report, image, article }: ChatQuote) {
  // Fields are named one by one, so the source message and the lock stay behind. An empty text is
  // still sent, since it is compared with null and not tested for truth.
  return {
    kind,
    authorRole,
    ...(text != null && { text }),
    ...(report && { report }),
    ...(image && { image }),
    ...(article && { article }),
  }
}

/** Only an id of the server can be answered to. */
export function asUlid(messageId: string | undefined): string | undefined {
  // This checks the shape alone: exactly 26 ASCII letters or digits. An id with a dash or a ':0'
  // suffix gives undefined.
  return messageId && /^[0-9A-Za-z]{26}$/.test(messageId) ? messageId : undefined
}

/** The quote of a message from the history; null for one that isn't whole. */
export function parseMessageQuote(metadata: unknown): ChatQuote | null {
  const quote = asPlainObject(asPlainObject(metadata)?.quote)
  const authorRole = quote?.authorRole
  // The role is checked before the content, since every kind needs it.
  if (!quote || !isOneOf(['user', 'assistant'] as const, authorRole)) return null
  const content = quotedContent(quote)
  return content && { authorRole, ...content }
}

function quotedContent({ kind, text, ...quote }: PlainObject): Omit<ChatQuote, 'authorRole'> | null {
  switch (kind) {
    case 'message':
      return isNonBlankString(text) ? { kind, text } : null
    case 'report': {
      const { type, id, name } = asPlainObject(quote.report) ?? {}
      return isText(type) && isText(id) && isText(name) ? { kind, report: { type, id, name } } : null
    }
    case 'image': {
      const { fileIds: listed, mimeType, name } = asPlainObject(quote.image) ?? {}
      // Entries that aren't text are dropped one by one, so a single bad id doesn't cost the whole
      // quote.
      const fileIds = Array.isArray(listed) ? listed.filter(isText) : []
      const details = {
        ...(typeof mimeType === 'string' && { mimeType }),
        ...(typeof name === 'string' && { name }),
      }
      // At least one id must remain. Type and name are optional: a value that isn't a string is
      // left out without rejecting the picture.
      return fileIds.length > 0 ? { kind, image: { fileIds, ...details } } : null
    }
    case 'article': {
      const { id, title } = asPlainObject(quote.article) ?? {}
      // An article needs its text as well as id and title, just as articleQuote demands when
      // building one.
      const isWhole = isNonBlankString(id) && isNonBlankString(title) && isNonBlankString(text)
      return isWhole ? { kind, text, article: { id, title } } : null
    }
    default:
      return null
  }
}
