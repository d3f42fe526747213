import type { Citation } from '@/shared/chat/visibleContentHash.ts'
import { keepWhere } from '../../appendUnique.ts'
import { omitKeys } from '../../omitKeys.ts'
import { type ChatStoreState, DEFAULT_SUGGESTIONS } from '../ChatStoreState.ts'

// Changes of what stands beside the messages: each gives the fields to replace.

type Changes = Partial<ChatStoreState>

export const NO_PENDING_QUESTION = { pendingAskInput: null, pendingLiuyaoConfirm: null } as const

/** What a turn left open is gone; the places for first results stay. */
export const withoutTurnArtifacts = ({ inlineCards }: Pick<ChatStoreState, 'inlineCards'>): Changes => ({
  voiceClips: [],
  inlineCards: keepWhere(inlineCards, card => card.status === 'ready'),
  fullscreenCardId: null,
  ...NO_PENDING_QUESTION,
})

/** There is one set of suggestions at a time. */
export function withSuggestions(messageId: string, options: readonly string[] | undefined): Changes {
  const suggestions = options?.length
    ? [{ id: `suggest-${messageId}`, messageId, options }]
    : DEFAULT_SUGGESTIONS
  return { suggestions }
}

export function withCitations(
  { citations }: Pick<ChatStoreState, 'citations'>,
  messageId: string,
  items: readonly Citation[] | undefined,
): Changes {
  const others = keepWhere(citations, entry => entry.messageId !== messageId)
  return { citations: items?.length ? [...others, { messageId, items }] : others }
}

/** The user's message no longer waits, whichever run was to answer it. */
export function withoutQueued(
  { queuedUserIds, queuedRunMidByRunId }: ChatStoreState,
  messageId: string,
): Pick<ChatStoreState, 'queuedUserIds' | 'queuedRunMidByRunId'> {
  const runIds = Object.keys(queuedRunMidByRunId).filter(runId => queuedRunMidByRunId[runId] === messageId)
  return {
    queuedUserIds: keepWhere(queuedUserIds, id => id !== messageId),
    queuedRunMidByRunId: omitKeys(queuedRunMidByRunId, runIds),
  }
}
