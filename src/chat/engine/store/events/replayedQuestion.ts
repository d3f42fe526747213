import type { ChatStreamEvent } from '../../stream/ChatStreamEvent.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import { NO_PENDING_QUESTION } from '../parts/turnSideState.ts'

/**
 * A replay asks again what may have been answered, on another phone or before a restart. It was, once the master goes on
 * to speak.
 */
export function createReplayedQuestion({ get, patch }: ChatStoreContext) {
  /** By stream: its newest question. */
  const asked = new Map<string, string>()

  return {
    /** The stream begins to tell its run. */
    begin: (streamKey: string) => void asked.delete(streamKey),
    follow(event: ChatStreamEvent, streamKey: string) {
      const { pendingAskInput } = get()
      if (!pendingAskInput) return
      const { toolUseId } = pendingAskInput
      if (event.type === 'interactive_request' && event.toolUseId === toolUseId)
        asked.set(streamKey, toolUseId)
      else if (event.type === 'message_start' && asked.get(streamKey) === toolUseId)
        patch(NO_PENDING_QUESTION)
    },
  }
}
