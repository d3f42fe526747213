import { belongsToRun } from '../../messages/runMessages.ts'
import type { ProvisionalLifecycleTracker } from '../../runs/provisionalTracker.ts'
import { isTypingMessage } from '../../state/ChatState.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { AnswerStream } from './answerStream.ts'

type RunId = string | undefined

/** Finds the message for answers whose text doesn't name one. */
export function createSingleAnswers(
  { clock, get }: ChatStoreContext,
  stream: AnswerStream,
  tracker: ProvisionalLifecycleTracker,
) {
  let avatarIdCounter = 0
  /** By replayed stream; null when it has nothing to add. */
  const replayed = new Map<string, string | null>()

  /** An error of another answer can have stopped this one: it goes on where it was. */
  function open(runId: RunId): string {
    if (!runId) avatarIdCounter += 1
    const createdAt = clock.now()
    const id = runId ?? `avatar-${createdAt}-${avatarIdCounter}`
    const shown = get().chat.messages.find(message => message.id === id)
    stream.startAssistantMessage(
      shown ?? { id, role: 'avatar', text: '', createdAt, ...(runId && { runId }) },
    )
    return id
  }

  /** The answer may stand there already, whole or cut off: it is written anew in its place. */
  function reopen(runId = ''): string | null {
    const shown = get().chat.messages.findLast(message => belongsToRun(message, runId))
    if (!shown) return open(runId || undefined)
    if (tracker.isCommitted(runId)) return null
    stream.startAssistantMessage({ ...shown, text: '' })
    return shown.id
  }

  return {
    open,

    /** The next answer may have begun already; text for one that nobody writes is dropped. */
    receive(runId: RunId, text: string) {
      const { chat } = get()
      const isWritten = runId !== undefined && isTypingMessage(chat, runId)
      const id = isWritten ? runId : (chat.streamingId ?? open(runId))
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
    messageIdOf: (runId: string, streamKey: string) => replayed.get(streamKey) ?? runId,

    clear() {
      avatarIdCounter = 0
      replayed.clear()
    },
  }
}
