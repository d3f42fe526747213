import type { ChatMessageRecord } from '../messages/ChatMessageRecord.ts'
import { findLastAvatarMessageId } from '../messages/runMessages.ts'
import { createDeltaBuffer, type DeltaBuffer } from '../stream/createDeltaBuffer.ts'
import type { ChatStoreContext } from './ChatStoreContext.ts'
import type { CardPlacement } from './cardPlacement.ts'
import type { RunLedger } from './runLedger.ts'

export type AnswerStream = ReturnType<typeof createAnswerStream>

/** The one message whose text is shown while it arrives. */
export function createAnswerStream(
  { clock, get, dispatch }: ChatStoreContext,
  cards: CardPlacement,
  ledger: RunLedger,
  throttleMs: number,
) {
  let buffer: DeltaBuffer | null = null

  /** Text that isn't shown yet is lost. */
  function drop() {
    buffer?.dispose()
    buffer = null
  }

  return {
    drop,

    startAssistantMessage(message: ChatMessageRecord) {
      drop()
      buffer = createDeltaBuffer({
        clock,
        intervalMs: throttleMs,
        onFlush: delta => dispatch({ type: 'STREAM_DELTA', id: message.id, delta }),
      })
      dispatch({ type: 'STREAM_START', message })
    },

    pushDelta(messageId: string, text: string) {
      if (messageId === get().chat.streamingId) buffer?.push(text)
    },

    finishAssistantMessage(messageId: string, { sessionId, runId = messageId }: FinishOptions = {}) {
      if (messageId !== get().chat.streamingId) return
      buffer?.flush()
      drop()
      dispatch({ type: 'STREAM_DONE', id: messageId })
      ledger.finish(runId)
      const { messages } = get().chat
      cards.flushDeferred(runId, findLastAvatarMessageId(messages, runId))
      const message = messages.find(({ id }) => id === messageId)
      if (sessionId && message) ledger.commitMessage(runId, message, sessionId)
    },
  }
}

interface FinishOptions {
  /** The conversation whose history gains the message. */
  sessionId?: string
  runId?: string
}
