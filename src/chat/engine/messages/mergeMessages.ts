import type { ChatMessageRecord } from './ChatMessageRecord.ts'

export type MergeMode = 'replace' | 'prepend' | 'append'

/** Joins a page of history with the list; a message that is already shown stays as it is. */
export function mergeMessages(
  existing: readonly ChatMessageRecord[],
  incoming: readonly ChatMessageRecord[],
  mode: MergeMode,
): readonly ChatMessageRecord[] {
  if (mode === 'replace') return incoming
  const known = new Set(existing.map(message => message.id))
  const added = incoming.filter(message => !known.has(message.id))
  return mode === 'prepend' ? [...added, ...existing] : [...existing, ...added]
}
