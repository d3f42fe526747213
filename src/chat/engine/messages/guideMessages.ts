import type { ChatMessageRecord } from './ChatMessageRecord.ts'

/** A line of the guided first chat that the server hasn't stored: nobody can rate it yet. */
export const isGuideMessageId = (id: string) => id.startsWith('ob-')

export const guideMessageId = (kind: 'say' | 'echo', startedAtMs: number, count: number) =>
  `ob-${kind}-${startedAtMs}-${count}`

/**
 * The lines of the guided first chat get other ids when the server stores them: those that stand there already keep
 * theirs. Each stands for one record, since the user may say the same again: a page without the beginning has such
 * lines only up to the master's last one.
 */
export function withShownGuideIds(
  records: readonly ChatMessageRecord[],
  shown: readonly ChatMessageRecord[],
  { isOldestPage }: { isOldestPage: boolean },
): readonly ChatMessageRecord[] {
  const lines = shown.filter(({ id }) => isGuideMessageId(id))
  const shownIds = new Set(shown.map(({ id }) => id))
  const placeOf = (record: ChatMessageRecord) =>
    shownIds.has(record.id) ? -1 : lines.findIndex(line => contentKey(line) === contentKey(record))
  const end = isOldestPage
    ? records.length
    : records.findLastIndex(record => record.role === 'avatar' && placeOf(record) >= 0) + 1
  return records.map((record, index) => {
    const at = index < end ? placeOf(record) : -1
    const [line] = at < 0 ? [] : lines.splice(at, 1)
    return line ? { ...record, id: line.id } : record
  })
}

const contentKey = ({ role, text }: ChatMessageRecord) => `${role}\n${text}`
