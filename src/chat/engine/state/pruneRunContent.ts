/*
 * Works out what a torn-down run takes with it, without changing the state. It first collects the
 * in-flight ids, sparing those that clearly belong to another run, then filters the messages by
 * these ids and by the run itself. The reducer takes both results, or just the ids when the text
 * should stay.
 */
import { keepWhere } from '../appendUnique.ts'
import type { ChatMessageRecord } from '../messages/ChatMessageRecord.ts'
import { belongsToRun } from '../messages/runMessages.ts'
import type { ChatState } from './ChatState.ts'

type Content = Pick<ChatState, 'messages' | 'streamingId' | 'activeRunId' | 'typingMessageIds'>

interface PrunedContent {
  messages: readonly ChatMessageRecord[]
  removedInflightIds: ReadonlySet<string>
}

/** What is left once a run is torn down; without a run, everything in flight goes. History always stays. */
export function pruneRunContent(state: Content, runId: string | null): PrunedContent {
  // With a null runId nothing is spared.
  const spared = (id: string) => runId !== null && isInFlightOfAnotherRun(state.messages, id, runId)
  const removedInflightIds = new Set(inflightIds(state).filter(id => !spared(id)))
  const tornDownRun = runId ?? state.activeRunId ?? ''
  return {
    messages: keepWhere(
      state.messages,
      message =>
        message.fromHistory === true ||
        (!removedInflightIds.has(message.id) && !belongsToRun(message, tornDownRun)),
    ),
    removedInflightIds,
  }
}

function inflightIds({ typingMessageIds, streamingId }: Content): readonly string[] {
  // streamingId counts only when the typing list is empty.
  if (typingMessageIds.length > 0) return typingMessageIds
  return streamingId === null ? [] : [streamingId]
}

function isInFlightOfAnotherRun(messages: Content['messages'], id: string, runId: string): boolean {
  const message = messages.find(candidate => candidate.id === id)
  // An id without a message in the list is not spared, so it can't keep typing with nothing to
  // show.
  if (!message || belongsToRun(message, runId)) return false
  // A message with neither runId nor turnId goes with the run: nothing shows that it belongs
  // elsewhere. One marked 'r2' is spared when 'r1' is torn down.
  return [message.runId, message.turnId].some(mark => mark && mark !== runId)
}
