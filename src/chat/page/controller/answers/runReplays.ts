import { parseStreamEvent } from '@/chat/engine/stream/parseStreamEvent.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { replayRequest } from './chatStreamRequests.ts'
import type { OpenStreams } from './openStreams.ts'
import type { ReconcileRuns } from './reconcileRuns.ts'

export type RunReplays = ReturnType<typeof createRunReplays>

/** What a replay tells has mostly been heard. */
const REPLAY_VOICE_MUTE_MS = 5000

interface ReplayOptions {
  /** Another name for its stream than the run's own. */
  key?: string
  /** The master doesn't say again what it brings at once. */
  isMuted?: boolean
  /** Without it a failure is silent. */
  onLost?: () => void
}

interface RunReplaysNeeds {
  streams: OpenStreams
  reconcileRuns: ReconcileRuns
  onChange: () => void
}

/** An answer is written on the server, whoever listens: a replay tells a run from its beginning and goes on. */
export function createRunReplays(
  context: ChatControllerContext,
  { streams, reconcileRuns, onChange }: RunReplaysNeeds,
) {
  const { apiConfig, chat, chatStream, clock } = context
  const replayingKeys = new Set<string>()
  const finishedRuns = new Set<string>()
  const mutedRunIds = new Set<string>()

  function mute(runId: string) {
    mutedRunIds.add(runId)
    clock.after(REPLAY_VOICE_MUTE_MS, () => mutedRunIds.delete(runId))
  }

  /** Together, so that all messages of the runs appear in one step. */
  function finalizeFinished() {
    if (replayingKeys.size > 0 || finishedRuns.size === 0) return
    const runIds = new Set(finishedRuns)
    finishedRuns.clear()
    chat.getState().finalizeReconnectedRuns(runIds)
  }

  return {
    isEmpty: () => replayingKeys.size === 0,

    isMuted: (runId: string | undefined) => runId !== undefined && mutedRunIds.has(runId),

    /** Nothing for a run that an open stream serves already. */
    open(runId: string, { key = runId, isMuted = false, onLost }: ReplayOptions = {}) {
      const binding = context.shownBinding()
      if (!binding || streams.has(key) || streams.isServed(runId)) return
      if (isMuted) mute(runId)

      const stream = { abort: () => handle.abort(), isAnswering: () => true }
      const close = () => {
        streams.remove(key)
        replayingKeys.delete(key)
      }
      streams.add(key, stream)
      streams.serve(key, runId)
      replayingKeys.add(key)

      const handle = chatStream.open(replayRequest(apiConfig, binding.workspaceId, runId), {
        onFrame(frame) {
          if (context.liveConversationId() !== binding.conversationId) return
          try {
            const event = parseStreamEvent(frame)
            if (event) chat.getState().applyStreamEvent(event, { reconnect: true, streamKey: key })
          } catch (error) {
            console.error(
              '[SU-808][reconnect replay] applyStreamEvent threw (客户端处理错·不冒充 chat.error)',
              error,
            )
          }
        },
        onError() {
          close()
          // What is shown stays for now: the background watch asks again.
          if (onLost) onLost()
          else reconcileRuns.addLost(runId)
          finalizeFinished()
          onChange()
        },
        onDone() {
          close()
          finishedRuns.add(runId)
          reconcileRuns.addUnconfirmed(runId)
          finishLastMessage(context, streams)
          finalizeFinished()
          onChange()
        },
      })
      onChange()
    },

    /** All streams have been aborted. */
    forget() {
      replayingKeys.clear()
      finishedRuns.clear()
      onChange()
    },
  }
}

/** When no stream is left, nothing more comes for the message that is being written. */
export function finishLastMessage({ chat }: Pick<ChatControllerContext, 'chat'>, streams: OpenStreams) {
  const { chat: conversation, finishAssistantMessage } = chat.getState()
  if (conversation.streamingId && streams.isEmpty()) finishAssistantMessage(conversation.streamingId)
}
