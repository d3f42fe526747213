import { isText } from '@/shared/isText.ts'
import { DELIVERABLE_KINDS, type DeliverableKind } from './deliverables.ts'

// The live stream and the history build the same cards: only equal ids keep them from standing there twice.

export const cardId = (prefix: string, id: string) => `${prefix}-${id}`

/** The placeholder of a report that is still being written. */
export const pendingCardId = (kind: DeliverableKind, jobId: string) => `${kind}-pending-${jobId}`

export const pendingCardIdsFor = (jobId: string) =>
  DELIVERABLE_KINDS.map(({ kind }) => pendingCardId(kind, jobId))

/** The call behind a result in the history; results without an id are told apart by their place. */
export function historyToolCallId(
  toolUseId: unknown,
  { messageId, blockOrdinal }: { messageId: string; blockOrdinal: number },
): string {
  return isText(toolUseId) ? toolUseId : `missing-tool-use-${messageId}-${blockOrdinal}`
}
