import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'

type Messages = readonly ChatMessageRecord[]

/**
 * The messages of the list that the newest page doesn't reach back to: while nobody looked, more was said than it
 * holds. Of a list that shares nothing with it, only what the server hadn't stored by then is newer than the page.
 */
export function idsBeforeGap(
  listed: Messages,
  newest: Messages,
  storedIds: ReadonlySet<string>,
): ReadonlySet<string> {
  const newestIds = new Set(newest.map(({ id }) => id))
  const joint = listed.findIndex(({ id }) => newestIds.has(id))
  const isJoined = newest.length === 0 || listed.some(({ id }) => id === newest[0]?.id)
  const end = joint >= 0 ? joint : listed.findLastIndex(({ id }) => storedIds.has(id)) + 1
  return new Set(isJoined ? [] : listed.slice(0, end).map(({ id }) => id))
}
