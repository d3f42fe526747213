import type { ChatMessageRecord } from './ChatMessageRecord.ts'
import { runKeyOf } from './runKeyOf.ts'

/**
 * Within one turn the master's words stand above the report card that arrived just before them. `rows` run
 * parallel to the messages; `showsCard` tells the messages whose row may move down.
 */
export function moveTextAboveCardRows<Row>(
  messages: readonly ChatMessageRecord[],
  rows: readonly Row[],
  showsCard: (messageId: string) => boolean,
): Row[] {
  const moved = [...rows]
  for (let i = 0; i + 1 < messages.length; i++) {
    const [card, text] = [messages[i], messages[i + 1]]
    if (!card || !text || !showsCard(card.id) || !isTextOfSameTurn(text, card, showsCard)) continue
    moved.splice(i, 2, ...moved.slice(i, i + 2).reverse())
    i++
  }
  return moved
}

function isTextOfSameTurn(
  text: ChatMessageRecord,
  card: ChatMessageRecord,
  showsCard: (messageId: string) => boolean,
): boolean {
  // The history tells no turns, but runs. What names neither counts as one turn.
  const isSameTurn =
    card.turnId && text.turnId ? text.turnId === card.turnId : runKeyOf(text) === runKeyOf(card)
  return isSameTurn && text.role === 'avatar' && text.text.trim() !== '' && !showsCard(text.id)
}
