import type { CardTable } from '@/chat/engine/cards/ChatCard.ts'
import { isPlainCard } from '@/chat/engine/cards/cardPredicates.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { moveTextAboveCardRows } from '@/chat/engine/messages/moveTextAboveCardRows.ts'
import { hasVisibleText } from '@/chat/engine/messages/visibleText.ts'
import { startOfLocalDay } from '@/shared/chat/formatChatTime.ts'
import { GUIDE_CLOSING_TEXT } from '@/shared/chat/guideLines.ts'
import { cardHasReportOpenKey } from '../cards/reportCardPayloads.ts'
import { lastAvatarMessageId } from '../controller/answers/messageViews.ts'
import { computeRenderBlocks, type HistoryBatchMarks } from '../controller/history/messageWindow.ts'

export interface SaidMessage {
  message: ChatMessageRecord
  /** More text may arrive. */
  isTyping: boolean
  /** The master's newest message: what he is busy with is told there. */
  isLastAnswer: boolean
}

export interface MessageRowModel extends SaidMessage {
  hasTime: boolean
  /** Goes on with what the same person said just before. */
  isContinued: boolean
  /** The latest report of this turn: what the user may want to do next stands below it. */
  isFollowupHost: boolean
  /** The last line of the guided first chat: it stands between a report's words and its card. */
  closing?: ChatMessageRecord | undefined
  isClosingTyping: boolean
  isClosingLast: boolean
}

/** What the list draws: the rows that it began with, and above them the older ones, block by block. */
export function messageRowBlocks(
  messages: readonly ChatMessageRecord[],
  typingIds: readonly string[],
  marks: HistoryBatchMarks,
  messageCards: CardTable,
) {
  const cardsOf = (id: string) => messageCards[id]?.filter(isPlainCard) ?? []
  const isTyping = ({ id }: ChatMessageRecord) => typingIds.includes(id)
  const isShown = (message: ChatMessageRecord) =>
    hasVisibleText(message.text) ||
    isTyping(message) ||
    message.intervention !== undefined ||
    cardsOf(message.id).length > 0
  const timeIds = timeSeparatedIds(messages.filter(isShown))
  const lastAnswerId = lastAvatarMessageId(messages)
  const followupHostId = followupHostOf(messages, id => cardsOf(id).length > 0)
  const showsReport = (id: string) => cardsOf(id).some(cardHasReportOpenKey)
  // A report that came with words keeps its place: what is said after them would go before them.
  const wordlessIds = new Set(messages.filter(({ text }) => !hasVisibleText(text)).map(({ id }) => id))
  const canSinkBelowText = (id: string) => wordlessIds.has(id) && !timeIds.has(id) && showsReport(id)
  const closing = closingAfterReport(messages, showsReport)

  function rowsBetween(start: number, end?: number): MessageRowModel[] {
    const shown = messages.slice(start, end).filter(message => isShown(message) && message !== closing?.line)
    return moveTextAboveCardRows(shown, shown, canSinkBelowText).map((message, index, part) => ({
      message,
      isTyping: isTyping(message),
      hasTime: timeIds.has(message.id),
      isLastAnswer: message.id === lastAnswerId,
      isContinued: message.role === part[index - 1]?.role && !timeIds.has(message.id),
      isFollowupHost: message.id === followupHostId,
      closing: message === closing?.report ? closing.line : undefined,
      isClosingTyping: message === closing?.report && isTyping(closing.line),
      isClosingLast: message === closing?.report && closing.line.id === lastAnswerId,
    }))
  }

  const ids = messages.map(({ id }) => id)
  const { liveStart, blocks } = computeRenderBlocks(ids, marks)
  return {
    live: rowsBetween(liveStart),
    history: blocks.map(({ key, start, end }) => ({ key, rows: rowsBetween(start, end) })),
  }
}

/** Nothing once the user has written again. */
function followupHostOf(messages: readonly ChatMessageRecord[], hasCards: (id: string) => boolean) {
  if (messages.at(-1)?.role !== 'avatar') return undefined
  const host = messages.findLast(({ id, role }) => role === 'user' || hasCards(id))
  return host?.role === 'user' ? undefined : host?.id
}

function closingAfterReport(messages: readonly ChatMessageRecord[], showsReport: (id: string) => boolean) {
  const index = messages.findIndex(
    ({ role, text }, at) =>
      role === 'avatar' && text === GUIDE_CLOSING_TEXT && showsReport(messages[at - 1]?.id ?? ''),
  )
  const [report, line] = index > 0 ? messages.slice(index - 1) : []
  return report && line && { report, line }
}

const TIME_SEPARATOR_GAP_MS = 5 * 60_000

type TimedMessage = Pick<ChatMessageRecord, 'id' | 'role' | 'createdAt'>

/** The messages that begin with the time: the first one, and those after a pause or on another day. */
function timeSeparatedIds(messages: readonly TimedMessage[]): ReadonlySet<string> {
  const ids = new Set<string>()
  let previousMs: number | null = null
  for (const { id, role, createdAt } of messages) {
    // The server may send a time that nobody can read.
    if (role === 'system' || !Number.isFinite(createdAt)) continue
    if (previousMs === null || needsTimeSeparator(createdAt, previousMs)) ids.add(id)
    previousMs = createdAt
  }
  return ids
}

const needsTimeSeparator = (timeMs: number, previousMs: number) =>
  timeMs - previousMs >= TIME_SEPARATOR_GAP_MS || startOfLocalDay(timeMs) !== startOfLocalDay(previousMs)
