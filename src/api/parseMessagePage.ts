import { numberOf, recordsOf } from '@/shared/looseFields.ts'
import { asPlainObject, isNonBlankString } from '@/shared/values.ts'
import type { MessagePage, ServerMessage } from './conversationEndpoints.ts'

/**
 * Throws without a list: taken for an empty one, it would say that a message never arrived, and have it sent again.
 * Only messages without an id are left out.
 */
export function parseMessagePage(body: unknown, asked: { page: number; limit: number }): MessagePage {
  const { data, page, limit, total } = asPlainObject(body) ?? {}
  if (!Array.isArray(data)) throw new TypeError('The page has no messages')
  const size = numberOf(limit) ?? asked.limit
  return {
    data: recordsOf(data).filter(({ id }) => isNonBlankString(id)) as unknown[] as ServerMessage[],
    page: numberOf(page) ?? asked.page,
    limit: size,
    // A full page may have others behind it.
    total: numberOf(total) ?? (data.length < size ? 0 : Number.POSITIVE_INFINITY),
  }
}
