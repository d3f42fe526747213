import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { startOfLocalDay } from '@/shared/chat/formatChatTime.ts'
import { lastAvatarMessageId } from '../controller/answers/messageViews.ts'
import { computeRenderBlocks, type HistoryBatchMarks } from '../controller/history/messageWindow.ts'
import { hasVisibleText } from '../messages/hasVisibleText.ts'

export interface MessageRowModel {
  message: ChatMessageRecord
  /** More text may arrive. */
  isTyping: boolean
  hasTime: boolean
  /** The master's newest message: what he is busy with is told there. */
  isLastAnswer: boolean
  /** Goes on with what the same person said just before. */
  isContinued: boolean
}

/** What the list draws: the rows that it began with, and above them the older ones, block by block. */
export function messageRowBlocks(
  messages: readonly ChatMessageRecord[],
  typingIds: readonly string[],
  marks: HistoryBatchMarks,
) {
  const isTyping = ({ id }: ChatMessageRecord) => typingIds.includes(id)
  const isShown = (message: ChatMessageRecord) => hasVisibleText(message.text) || isTyping(message)
  const timeIds = timeSeparatedIds(messages.filter(isShown))
  const lastAnswerId = lastAvatarMessageId(messages)

  const rowsBetween = (start: number, end?: number): MessageRowModel[] =>
    messages
      .slice(start, end)
      .filter(isShown)
      .map((message, index, part) => ({
        message,
        isTyping: isTyping(message),
        hasTime: timeIds.has(message.id),
        isLastAnswer: message.id === lastAnswerId,
        isContinued: message.role === part[index - 1]?.role && !timeIds.has(message.id),
      }))

  const ids = messages.map(({ id }) => id)
  const { liveStart, blocks } = computeRenderBlocks(ids, marks)
  return {
    live: rowsBetween(liveStart),
    history: blocks.map(({ key, start, end }) => ({ key, rows: rowsBetween(start, end) })),
  }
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
