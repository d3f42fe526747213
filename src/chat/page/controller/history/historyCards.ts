/*
 * Turns a page of stored messages into a table of cards by message id. Each tool result is parsed
 * and gives one card or none; the cards are then taken oldest message first, repeats are dropped,
 * and `linkHistoryReports` has the last word on what goes into the table. The order matters, since
 * a repeat is recognised only by the cards before it.
 */
import type { MessagePage, ServerMessage } from '@/api/conversationEndpoints.ts'
import {
  isBaziChartData,
  liuyaoArtifactFromPayload,
  liuyaoHistorySource,
  noTextBlockAfter,
} from '@/chat/engine/cards/artifacts.ts'
import type { CardTable, ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { cardIdentityKey } from '@/chat/engine/cards/cardIdentityKey.ts'
import { cardId, historyToolCallId } from '@/chat/engine/cards/cardIds.ts'
import { deliverableKindOf, isDeliverableKind } from '@/chat/engine/cards/deliverables.ts'
import { cemingSummaryFromPayload } from '@/chat/engine/cards/parseCemingSummary.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import { asPlainObject } from '@/shared/values.ts'
import { linkHistoryReports, type PlacedCard } from './linkHistoryReports.ts'

/** The cards of a page by message, as the live stream would have left them. */
export function historyCardsOf({ data }: MessagePage): CardTable {
  const seen = new Set<string>()
  const cards = data.toReversed().flatMap(message =>
    toolResultCards(message).filter(({ card }) => {
      const key = cardIdentityKey(card)
      const isRepeated = seen.has(key)
      seen.add(key)
      // The first card with a key wins; deliverables stay even when repeated. `seen` lasts for one
      // call, so repeats are found within a page only.
      return isDeliverableKind(card.kind) || !isRepeated
    }),
  )
  const table: Record<string, ChatCard[]> = {}
  for (const { messageId, card } of linkHistoryReports(cards)) {
    table[messageId] = [...(table[messageId] ?? []), card]
  }
  return table
}

function toolResultCards({ id: messageId, content }: ServerMessage): PlacedCard[] {
  if (!Array.isArray(content)) return []
  let blockOrdinal = 0
  return content.flatMap((block, index) => {
    if (block?.type !== 'tool_result' || typeof block.content !== 'string') return []
    const toolCallId = historyToolCallId(block.tool_use_id, { messageId, blockOrdinal })
    // Counts the tool results with text content, also those that show no card; other blocks take
    // no number.
    blockOrdinal += 1
    const result = cardOfResult(parseStoredJson(block.content), noTextBlockAfter(content, index))
    if (!result) return []
    // `prefix` only shapes the card's id and is not kept on the card; without one, the kind
    // serves.
    const { prefix = result.kind, ...card } = result
    return { messageId, toolCallId, card: { ...card, id: cardId(prefix, toolCallId) } }
  })
}

/** What a tool's result shows; most show nothing. */
function cardOfResult(result: unknown, isLast: boolean): (Omit<ChatCard, 'id'> & { prefix?: string }) | null {
  const { chart, artifactId } = asPlainObject(asPlainObject(result)?.artifact) ?? {}
  if (isBaziChartData(chart)) {
    const payload = typeof artifactId === 'string' ? { ...chart, artifactId } : chart
    return { prefix: 'bazi-chart', kind: 'bazi', payload }
  }
  const hexagram = liuyaoArtifactFromPayload(result)
  if (hexagram) {
    const source = liuyaoHistorySource(result)
    return { kind: 'liuyao', payload: hexagram, ...(source && { source }) }
  }
  const name = cemingSummaryFromPayload(result)
  if (name) return { kind: 'ceming', payload: name, trailing: true }
  const kind = deliverableKindOf(result)
  // Null when no kind fits, which the caller turns into no card.
  return kind && { kind, payload: result, ...(isLast && { trailing: true }) }
}
