import type { ChatStreamEvent } from '../../stream/ChatStreamEvent.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import { NO_PENDING_QUESTION } from '../parts/turnSideState.ts'

/**
 * A replay asks again what may have been answered, on another phone or before a restart. It was, once the master goes on
 * to speak.
 */
export function createReplayedQuestion({ get, patch }: ChatStoreContext) {
  /** The stream that has asked the open question. */
  let askedBy: string | null = null

  return {
    /** The stream begins to tell its run. */
    begin(streamKey: string) {
      if (askedBy === streamKey) askedBy = null
    },
    follow(event: ChatStreamEvent, streamKey: string) {
      const { type } = event
      const { pendingAskInput } = get()
      if (!pendingAskInput) askedBy = null
      else if (type === 'interactive_request' && event.toolUseId === pendingAskInput.toolUseId)
        askedBy = streamKey
      else if (type === 'message_start' && askedBy === streamKey) patch(NO_PENDING_QUESTION)
    },
  }
}
