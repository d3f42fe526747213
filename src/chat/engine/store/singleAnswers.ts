import { isMessageOfRun } from '../messages/runMessages.ts'
import type { AnswerStream } from './answerStream.ts'
import type { ChatStoreContext } from './ChatStoreContext.ts'

type RunId = string | undefined

export type SingleAnswers = ReturnType<typeof createSingleAnswers>

/** Finds the message for answers whose text doesn't name one. */
export function createSingleAnswers({ clock, get }: ChatStoreContext, stream: AnswerStream) {
  let generatedIds = 0
  /** By replayed stream; null when another answer was being written as the replay began. */
  const replayed = new Map<string, string | null>()

  function open(runId: RunId): string {
    if (!runId) generatedIds += 1
    const createdAt = clock.now()
    const id = runId ?? `avatar-${createdAt}-${generatedIds}`
    stream.startAssistantMessage({ id, role: 'avatar', text: '', createdAt, ...(runId && { runId }) })
    return id
  }

  /** The answer may stand there already, whole or cut off: it is written anew in its place. */
  function reopen(runId: RunId): string | null {
    const { messages, streamingId } = get().chat
    const shown = messages.findLast(
      message => message.role === 'avatar' && runId !== undefined && isMessageOfRun(message, runId),
    )
    if (streamingId !== null && streamingId !== shown?.id) return null
    if (!shown) return open(runId)
    stream.startAssistantMessage({ ...shown, text: '' })
    return shown.id
  }

  return {
    open,

    receive(runId: RunId, text: string) {
      const id = get().chat.streamingId ?? open(runId)
      if (runId === undefined || runId === id) stream.pushDelta(id, text)
    },

    /** A stream that is opened again tells its run from the first word. */
    beginReplay(streamKey: string) {
      replayed.delete(streamKey)
    },
    replay(streamKey: string, runId: RunId, text: string) {
      if (!replayed.has(streamKey)) replayed.set(streamKey, reopen(runId))
      const id = replayed.get(streamKey)
      if (id) stream.pushDelta(id, text)
    },
    /** The page shows something else than this replay told. */
    isReplayUnseen: (streamKey: string) => replayed.get(streamKey) === null,
    messageIdOf: (runId: string, streamKey: string) => replayed.get(streamKey) ?? runId,

    clear() {
      generatedIds = 0
      replayed.clear()
    },
  }
}
