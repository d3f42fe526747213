import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { startOfLocalDay } from '@/shared/chat/formatChatTime.ts'

const TIME_SEPARATOR_GAP_MS = 5 * 60_000

type TimedMessage = Pick<ChatMessageRecord, 'id' | 'role' | 'createdAt'>

/** The messages that begin with the time: the first one, and those after a pause or on another day. */
export function timeSeparatedIds(messages: readonly TimedMessage[]): ReadonlySet<string> {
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
