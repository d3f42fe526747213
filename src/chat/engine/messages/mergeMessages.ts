import type { ChatMessageRecord } from './ChatMessageRecord.ts'
import { isLocalLine } from './localLines.ts'

export type MergeMode = 'replace' | 'prepend' | 'append'

type Messages = readonly ChatMessageRecord[]

/** Joins a page of history with the list; a message that is already shown stays as it is. */
export function mergeMessages(existing: Messages, incoming: Messages, mode: MergeMode): Messages {
  if (mode === 'replace') return withOwnAnswers(incoming, existing)
  const known = new Set(existing.map(({ id }) => id))
  if (mode === 'append') return [...existing, ...incoming.filter(({ id }) => !known.has(id))]

  // The newest page can be asked for late: what the list lacks in between goes behind its neighbour.
  const older: ChatMessageRecord[] = []
  const added = new Map<string, ChatMessageRecord[]>()
  let place = older
  for (const message of incoming) {
    if (known.has(message.id)) {
      place = []
      added.set(message.id, place)
    } else place.push(message)
  }
  return [...older, ...existing.flatMap(message => [message, ...(added.get(message.id) ?? [])])]
}

/**
 * What the user has answered to the master is no message for the server: it stays where it was said. So does the question
 * above it, which the server tells only once the whole answer is written.
 */
function withOwnAnswers(incoming: Messages, existing: Messages): Messages {
  const merged = [...incoming]
  const toldRunIds = new Set(incoming.map(({ runId }) => runId))
  let place = -1
  let untold: ChatMessageRecord[] = []
  for (const message of existing) {
    const index = merged.findIndex(({ id }) => id === message.id)
    if (index >= 0) {
      place = index
      untold = []
      continue
    }
    const isTold = message.fromHistory || (message.runId && toldRunIds.has(message.runId))
    if (!isTold) untold.push(message)
    if (place < 0 || message.role !== 'user' || !isLocalLine(message.id)) continue
    merged.splice(place + 1, 0, ...untold)
    place += untold.length
    untold = []
  }
  return merged.length === incoming.length ? incoming : merged
}
