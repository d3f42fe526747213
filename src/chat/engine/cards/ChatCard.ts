export interface ChatCard {
  id: string
  /** What draws it: a kind of tool card, of report, or a chart ("bazi") or hexagram ("liuyao"). */
  kind: string
  title?: string
  description?: string
  status?: 'running' | 'done' | 'error' | 'ready'
  /** Tool arguments, a tool's result or a report's recap; each card reads its own. */
  payload?: unknown
  /** The tool call behind a card beside the messages. */
  args?: unknown
  toolName?: string
  runId?: string
  /** The message it was raised under. */
  anchorMessageId?: string
  canFullscreen?: boolean
  /** Drawn after the message text instead of before it. */
  trailing?: true
  source?: string
}

/** Cards by the id of their message, or of the run that they wait for. */
export type CardTable = Readonly<Record<string, readonly ChatCard[]>>

/** The same table when no list changes. */
export function changeCardLists(
  table: CardTable,
  change: (cards: readonly ChatCard[]) => readonly ChatCard[],
): CardTable {
  const entries = Object.entries(table).map(([id, cards]) => [id, change(cards)] as const)
  return entries.every(([id, cards]) => cards === table[id]) ? table : Object.fromEntries(entries)
}

/** A card of the conversation as one that can be opened over the whole screen. */
export function findMessageCard(table: CardTable, cardId: string): ChatCard | undefined {
  const card = Object.values(table)
    .flat()
    .find(({ id }) => id === cardId)
  return card && { id: card.id, kind: card.kind, status: 'done', title: '', payload: card.payload }
}

/** The places where the first results of a new conversation appear. */
export const INITIAL_INLINE_CARDS: readonly ChatCard[] = [
  { id: 'slot-liuyao', kind: 'liuyao', title: '解象', description: '起卦结果在这里入流', status: 'ready' },
  { id: 'slot-bazi', kind: 'bazi', title: '排盘', description: '排盘摘要在这里入流', status: 'ready' },
  {
    id: 'slot-mingshu',
    kind: 'mingshu',
    title: '生辰报告',
    description: '生辰报告产物在这里入流',
    status: 'ready',
  },
]
