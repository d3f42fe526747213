import type { Citation } from '@/shared/chat/visibleContentHash.ts'
import { isMessageOfRun } from '../../messages/runMessages.ts'
import type { ChatStoreState, CitationEntry } from '../ChatStoreState.ts'
import { withCitations, withSuggestions } from './turnSideState.ts'

// Suggestions and sources of a run may come before its last message is shown: they are kept under the run's
// id then, and move to that message in the end.

type Changes = Partial<ChatStoreState>

function isOfRun({ chat }: ChatStoreState, messageId: string, runId: string): boolean {
  const message = chat.messages.find(({ id }) => id === messageId)
  return messageId === runId || (message !== undefined && isMessageOfRun(message, runId))
}

export function citationsOfRun(state: ChatStoreState, runId: string): readonly Citation[] {
  return state.citations
    .filter(({ messageId }) => isOfRun(state, messageId, runId))
    .flatMap(({ items }) => items)
}

/** A replay names the sources again, often below a later message: each must be counted once. */
export function withRunCitations(
  state: ChatStoreState,
  runId: string,
  messageId: string,
  items: readonly Citation[],
): Changes {
  const isNamedAgain = ({ n }: Citation) => items.some(item => item.n === n)
  const withoutRepeats = (entry: CitationEntry) =>
    isOfRun(state, entry.messageId, runId)
      ? { ...entry, items: entry.items.filter(item => !isNamedAgain(item)) }
      : entry
  const citations = state.citations.map(withoutRepeats).filter(entry => entry.items.length > 0)
  return withCitations({ citations }, messageId, items)
}

/** What the finished run shows below its last message. */
export function withSettledRun(
  state: ChatStoreState,
  runId: string,
  lastAnswerId: string,
  suggestions: readonly string[] | undefined,
): Changes {
  const received = state.suggestions.find(({ messageId }) => isOfRun(state, messageId, runId))
  const itemsOf = (id: string) => state.citations.find(({ messageId }) => messageId === id)?.items ?? []
  const early = lastAnswerId === runId ? [] : itemsOf(runId)
  return {
    ...withSuggestions(lastAnswerId, suggestions?.length ? suggestions : received?.options),
    ...(early.length > 0 &&
      withRunCitations(state, runId, lastAnswerId, [...early, ...itemsOf(lastAnswerId)])),
  }
}
