/*
 * Assigns tool cards to drawn messages from two sources: the live inline cards and cards rebuilt
 * from stored tool uses and results. Stored cards are taken only if their message is drawn and no
 * live card has their id, so orphans come from the live side. Both then pass the same filter and
 * the same anchoring.
 */
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import {
  isAskInputTool,
  isLiuyaoCaptureQuestionTool,
  toolCardKind,
} from '@/chat/engine/cards/toolCardKind.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import { asPlainObject } from '@/shared/values.ts'
import { parseSubjectLookup } from '../cards/parseSubjectLookup.ts'

/** These have cards of their own. */
const RITUAL_AND_CHART_CARD_KINDS = [
  'liuyao',
  'bazi',
  'mingshu',
  'guashu',
  'guanxiang',
  'ask_choice',
  'bazi_pick',
  'bazi_birth',
  'bazi_review',
]

type ToolTables = Pick<
  ChatStoreState,
  'inlineCards' | 'historyToolUses' | 'historyToolResults' | 'pendingAsyncJobs'
>

/** The tool calls below each drawn message, and those that belong to none. */
export function collectToolCards(tables: ToolTables, messages: readonly ChatMessageRecord[]) {
  const byMessage = new Map<string, ChatCard[]>()
  const orphans: ChatCard[] = []
  const drawnIds = new Set(messages.map(({ id }) => id))
  // Ready cards are left out here, so they don't hide a stored call of the same id below.
  const live = tables.inlineCards.filter(({ status }) => status !== 'ready')
  const told = historyToolCards(tables).filter(
    ({ id, anchorMessageId = '' }) => drawnIds.has(anchorMessageId) && !live.some(card => card.id === id),
  )
  // Live cards go first, which also makes them come first below a message that has both.
  for (const card of [...live, ...told]) {
    // Pending jobs are keyed by card id, so a call whose job is still running isn't listed.
    if (!isToolCard(card) || tables.pendingAsyncJobs[card.id]) continue
    const anchorId = toolCardAnchor(card, messages)
    if (anchorId === undefined) orphans.push(card)
    else byMessage.set(anchorId, [...(byMessage.get(anchorId) ?? []), card])
  }
  return { byMessage, orphans }
}

function isToolCard({ kind, status, payload }: ChatCard): boolean {
  // Only an absent chart counts as none; a null one passes as a chart.
  const hasChart = asPlainObject(asPlainObject(payload)?.artifact)?.chart !== undefined
  const isChart = kind === 'tool' && status === 'done' && hasChart
  const lookup = parseSubjectLookup(payload)
  return !RITUAL_AND_CHART_CARD_KINDS.includes(kind) && !isChart && lookup?.kind !== 'ambiguous'
}

function toolCardAnchor({ anchorMessageId, runId }: ChatCard, messages: readonly ChatMessageRecord[]) {
  // An explicit anchor wins, but only if that message is drawn; otherwise the run decides.
  if (messages.some(({ id }) => id === anchorMessageId)) return anchorMessageId
  // The first message in order that carries the run takes the card. Without the check on `runId`,
  // a card lacking one would match a message that lacks a run or turn id.
  const ofRun = messages.find(message => runId && [message.id, message.runId, message.turnId].includes(runId))
  return ofRun?.id
}

function historyToolCards({ historyToolUses, historyToolResults }: ToolTables): ChatCard[] {
  // Results lead the way, so a stored use without a result makes no card.
  return Object.entries(historyToolResults).flatMap(([id, { content, isError }]) => {
    const use = historyToolUses[id]
    if (!use || isAskInputTool(use.name) || isLiuyaoCaptureQuestionTool(use.name)) return []
    // Text for which the parser yields null or undefined is kept as the plain string.
    const payload = typeof content === 'string' ? (parseStoredJson(content) ?? content) : content
    if (asPlainObject(payload)?.status === 'skipped') return []
    return {
      id,
      kind: toolCardKind(use.name),
      title: use.name || '工具调用',
      status: isError ? 'error' : 'done',
      payload,
      anchorMessageId: use.messageId,
      args: use.input,
      ...(use.name && { toolName: use.name }),
    }
  })
}
