/*
 * Collects the deltas of each typing message in a buffer and dispatches them to the chat state in
 * throttled portions. A message goes through start, push and finish; finishing also closes its run
 * in the ledger and places the cards that waited for it.
 */
import type { ChatMessageRecord } from '../../messages/ChatMessageRecord.ts'
import { findLastAvatarMessageId } from '../../messages/runMessages.ts'
import { isTypingMessage } from '../../state/ChatState.ts'
import { createDeltaBuffer, type DeltaBuffer } from '../../stream/createDeltaBuffer.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { CardPlacement } from './cardPlacement.ts'
import type { RunLedger } from './runLedger.ts'

interface FinishOptions {
  /** The conversation whose history gains the message. */
  sessionId?: string
  /**
   * Defaults to the message id.
   */
  runId?: string
}

export type AnswerStream = ReturnType<typeof createAnswerStream>

/** Messages whose text is shown while it arrives: one as a rule, two when the next answer begins early. */
export function createAnswerStream(
  { clock, get, dispatch }: ChatStoreContext,
  cards: CardPlacement,
  ledger: RunLedger,
  throttleMs: number,
) {
  const deltaBuffers = new Map<string, DeltaBuffer>()

  function bufferOf(id: string): DeltaBuffer {
    // The id is bound to the buffer, so two answers at once don't mix.
    const onFlush = (delta: string) => dispatch({ type: 'STREAM_DELTA', id, delta })
    const buffer = deltaBuffers.get(id) ?? createDeltaBuffer({ clock, intervalMs: throttleMs, onFlush })
    deltaBuffers.set(id, buffer)
    return buffer
  }

  return {
    /** Text that isn't shown yet is lost; only the failed answer's, when that is known. */
    drop(failedId?: string) {
      // With buffers for 'a' and 'b', drop('a') discards the rest of 'a' but still shows that of
      // 'b'.
      for (const [id, buffer] of deltaBuffers) {
        if (failedId === undefined || id === failedId) buffer.dispose()
        else buffer.flush()
      }
      deltaBuffers.clear()
    },

    startAssistantMessage(message: ChatMessageRecord) {
      deltaBuffers.get(message.id)?.dispose()
      dispatch({ type: 'STREAM_START', message })
    },

    pushDelta(messageId: string, text: string) {
      if (isTypingMessage(get().chat, messageId)) bufferOf(messageId).push(text)
    },

    finishAssistantMessage(messageId: string, { sessionId, runId = messageId }: FinishOptions = {}) {
      // A second finish ends here, so the run isn't finished or committed twice.
      if (!isTypingMessage(get().chat, messageId)) return
      // Must come before STREAM_DONE, while the message is still typing, so that its last text is
      // shown.
      deltaBuffers.get(messageId)?.flush()
      deltaBuffers.delete(messageId)
      dispatch({ type: 'STREAM_DONE', id: messageId })

      ledger.finish(runId)
      // Read after the dispatches, so the committed message has its whole text.
      const { messages } = get().chat
      cards.flushDeferred(runId, findLastAvatarMessageId(messages, runId))
      const message = messages.find(({ id }) => id === messageId)
      if (sessionId && message) ledger.commitMessage(runId, message, sessionId)
    },
  }
}
