import type { ChatMessageRecord } from './ChatMessageRecord.ts'

/** A line of the guided first chat that the server hasn't stored: nobody can rate it yet. */
export const isGuideMessageId = (id: string) => id.startsWith('ob-')

export const guideMessageId = (kind: 'say' | 'echo', startedAtMs: number, count: number) =>
  `ob-${kind}-${startedAtMs}-${count}`

/** The lines of the guided first chat get other ids when the server stores them: those that stand there already stay. */
export function withoutShownGuideLines(
  records: ChatMessageRecord[],
  shown: readonly ChatMessageRecord[],
): ChatMessageRecord[] {
  const lines = new Set(shown.filter(({ id }) => isGuideMessageId(id)).map(contentKey))
  if (lines.size === 0) return records
  const shownIds = new Set(shown.map(({ id }) => id))
  return records.filter(record => shownIds.has(record.id) || !lines.has(contentKey(record)))
}

const contentKey = ({ role, text }: ChatMessageRecord) => `${role}\n${text}`
