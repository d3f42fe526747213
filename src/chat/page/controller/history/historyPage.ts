/*
 * Reads a page of stored messages into the shapes that the chat keeps: records in reading order,
 * tables keyed by message id, and a list of ids. The tables share `tableOf`, which leaves out a
 * message whose reader finds nothing, so a missing key means that there is no value.
 */
import type { MessagePage, ServerMessage } from '@/api/conversationEndpoints.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { parseImageAttachments } from '@/chat/engine/messages/contentBlocks.ts'
import type { ImageAttachment } from '@/chat/engine/messages/ImageAttachment.ts'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import { parseMessageQuote } from '@/chat/engine/quotes/quoteWire.ts'
import { asPlainObject } from '@/shared/values.ts'
import { historyMessageToChatMessage } from './historyMessages.ts'

// A page of history comes newest first; each reader gives one table of the chat store.

export function historyRecordsOfPage(page: MessagePage, agentActorId: string): ChatMessageRecord[] {
  // `map` has made a new array, so `reverse` leaves `page.data` in the order it came in.
  return page.data.map(message => historyMessageToChatMessage(message, agentActorId)).reverse()
}

function tableOf<T>(
  { data }: MessagePage,
  read: (message: ServerMessage) => T | null | undefined,
): Record<string, T> {
  return Object.fromEntries(
    data.flatMap(message => {
      const value = read(message)
      // Only null and undefined are skipped; an empty array would be kept, which is why the image
      // reader returns null for one.
      return value == null ? [] : [[message.id, value]]
    }),
  )
}

export const feedbackScoresOf = (page: MessagePage): Record<string, number> =>
  tableOf(page, ({ metadata }) => resonanceScoreOf(metadata))

export function resonanceScoreOf(metadata: unknown): number | undefined {
  const score = asPlainObject(asPlainObject(metadata)?.feedback)?.resonanceScore
  // Strict comparison with the list rejects strings and fractions, and gives the result the type
  // number without a cast.
  return [1, 2, 3, 4, 5].find(valid => valid === score)
}

export const messageQuotesOf = (page: MessagePage): Record<string, ChatQuote> =>
  tableOf(page, ({ metadata }) => parseMessageQuote(metadata))

export const messageImagesOf = (page: MessagePage): Record<string, ImageAttachment[]> =>
  tableOf(page, ({ content }) => {
    const images = parseImageAttachments(content)
    return images.length > 0 ? images : null
  })

export const resonanceEligibleIdsOf = (page: MessagePage): string[] =>
  page.data.filter(({ metadata }) => asPlainObject(metadata)?.resonanceEligible === true).map(({ id }) => id)

export const hasMoreHistory = ({ page, limit, total }: MessagePage) => page * limit < total
