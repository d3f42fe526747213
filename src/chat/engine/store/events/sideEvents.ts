/*
 * Stores what arrives beside an answer in the chat state. Suggestions and citations are filed
 * under a message id that `targetOf` picks, and are dropped when it finds none. Voice clips and
 * `llmIo` records are filed by run instead, so they don't wait for a message.
 */
import { findLastAvatarMessageId } from '../../messages/runMessages.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'
import { withRunCitations } from '../parts/runSideContent.ts'
import { stagedOfRun } from '../parts/stagedMessages.ts'
import { withCitations, withSuggestions } from '../parts/turnSideState.ts'
import type { StreamEventHandlers } from './StreamEventHandlers.ts'

type SideEvent = 'suggestions' | 'citations' | 'voice_ready' | 'llm_io' | 'rejected'

/** What comes along with an answer. */
export function sideEvents(
  { get, patch }: ChatStoreContext,
  { staged }: Pick<ChatStoreParts, 'staged'>,
): StreamEventHandlers<SideEvent> {
  function targetOf(runId: string | undefined) {
    const { messages, streamingId } = get().chat
    // The message they belong to isn't shown yet.
    if (runId && stagedOfRun(staged, runId).length > 0) return runId
    // A run without a message yet lends its own id as the key. The streaming message is the last
    // resort, for events that name no run.
    return findLastAvatarMessageId(messages, runId) ?? runId ?? streamingId
  }

  return {
    suggestions({ runId, suggestions }) {
      const messageId = targetOf(runId)
      if (messageId) patch(withSuggestions(messageId, suggestions))
    },

    citations({ runId, citations = [] }) {
      const messageId = targetOf(runId)
      if (!messageId) return
      const state = get()
      patch(
        runId
          ? withRunCitations(state, runId, messageId, citations)
          : withCitations(state, messageId, citations),
      )
    },

    voice_ready({ runId, sessionId, voice }) {
      // A clip that is sent again replaces the one with the same run and `seq`, so a repeat adds
      // no double. The sort goes by `seq` alone, across runs.
      const others = get().voiceClips.filter(clip => clip.runId !== runId || clip.seq !== voice.seq)
      patch({ voiceClips: [...others, { ...voice, runId, sessionId }].sort((a, b) => a.seq - b.seq) })
    },

    llm_io({ llmIo }) {
      const { runId, stepIndex } = llmIo
      // Step 0 is a valid step, hence the type check and not a truth check.
      if (!runId || typeof stepIndex !== 'number') return
      patch({ ephemeralLlmIo: { ...get().ephemeralLlmIo, [`${runId}:${stepIndex}`]: llmIo } })
    },

    /** The page that sent the message tells the user itself. */
    rejected() {},
  }
}
