/*
 * Collects arriving text per message and passes it to the reducer in throttled portions. A message
 * is started, gets deltas and is finished, in that order; deltas and finishes for a message that
 * isn't typing are ignored. Finishing also settles the run in the ledger and places its deferred
 * cards.
 */
import type { ChatMessageRecord } from '../messages/ChatMessageRecord.ts'
import { findLastAvatarMessageId } from '../messages/runMessages.ts'
import { isTypingMessage } from '../state/ChatState.ts'
import { createDeltaBuffer, type DeltaBuffer } from '../stream/createDeltaBuffer.ts'
import type { ChatStoreContext } from './ChatStoreContext.ts'
import type { CardPlacement } from './cardPlacement.ts'
import type { RunLedger } from './runLedger.ts'

interface FinishOptions {
  /** The conversation whose history gains the message. */
  sessionId?: string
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
  // One buffer per message id, so that the text of two overlapping answers doesn't mix.
  const buffers = new Map<string, DeltaBuffer>()

  function bufferOf(id: string): DeltaBuffer {
    const onFlush = (delta: string) => dispatch({ type: 'STREAM_DELTA', id, delta })
    const buffer = buffers.get(id) ?? createDeltaBuffer({ clock, intervalMs: throttleMs, onFlush })
    buffers.set(id, buffer)
    return buffer
  }

  return {
    /** Text that isn't shown yet is lost; only the failed answer's, when that is known. */
    drop(failedId?: string) {
      for (const [id, buffer] of buffers) {
        // The other answers go on, so their waiting text is shown now, before the buffers are
        // forgotten.
        if (failedId === undefined || id === failedId) buffer.dispose()
        else buffer.flush()
      }
      buffers.clear()
    },

    startAssistantMessage(message: ChatMessageRecord) {
      // Text still waiting from an earlier start would otherwise end up in the restarted message.
      buffers.get(message.id)?.dispose()
      dispatch({ type: 'STREAM_START', message })
    },

    pushDelta(messageId: string, text: string) {
      if (isTypingMessage(get().chat, messageId)) bufferOf(messageId).push(text)
    },

    finishAssistantMessage(messageId: string, { sessionId, runId = messageId }: FinishOptions = {}) {
      if (!isTypingMessage(get().chat, messageId)) return
      // This has to come before STREAM_DONE: once the message no longer types, the reducer ignores
      // its deltas and the last words would be lost.
      buffers.get(messageId)?.flush()
      buffers.delete(messageId)
      dispatch({ type: 'STREAM_DONE', id: messageId })

      ledger.finish(runId)
      // Read again after the flush, so that the message handed to the ledger has its whole text.
      const { messages } = get().chat
      cards.flushDeferred(runId, findLastAvatarMessageId(messages, runId))
      const message = messages.find(({ id }) => id === messageId)
      if (sessionId && message) ledger.commitMessage(runId, message, sessionId)
    },
  }
}
