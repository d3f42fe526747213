import type { ChatStreamEventOf } from '../stream/ChatStreamEvent.ts'

type CommitAck = Pick<ChatStreamEventOf<'commit_ack'>, 'runId' | 'contentHash'>

export type ProvisionalLifecycleTracker = ReturnType<typeof createProvisionalTracker>

/**
 * Which runs still wait for the server's word on their content. A run is armed when its stream has agreed
 * on that protocol, whichever of the two is learnt first.
 */
export function createProvisionalTracker() {
  const acks = new Map<string, CommitAck>()
  const armed = new Set<string>()
  const everArmed = new Set<string>()
  const negotiatedStreams = new Set<string>()
  const runByStream = new Map<string, string>()

  const arm = (runId: string) => {
    armed.add(runId)
    everArmed.add(runId)
  }
  const isCommitted = (runId: string) => acks.has(runId)
  const isProvisional = (runId: string) => armed.has(runId) && !isCommitted(runId)

  const disarmRun = (runId: string) => {
    armed.delete(runId)
    for (const [streamKey, noted] of runByStream) {
      if (noted !== runId) continue
      runByStream.delete(streamKey)
      negotiatedStreams.delete(streamKey)
    }
  }

  return {
    markStreamNegotiated(streamKey: string | undefined) {
      if (!streamKey) return
      negotiatedStreams.add(streamKey)
      const runId = runByStream.get(streamKey)
      if (runId) arm(runId)
    },
    noteStreamRun(streamKey: string | undefined, runId: string | undefined) {
      if (!streamKey || !runId) return
      runByStream.set(streamKey, runId)
      if (negotiatedStreams.has(streamKey)) arm(runId)
    },
    runForStream: (streamKey: string | undefined) => runByStream.get(streamKey ?? ''),
    isRunArmed: (runId: string) => armed.has(runId),
    wasEverArmed: (runId: string) => everArmed.has(runId),
    isCommitted,
    disarmRun,
    onCommitAck(ack: CommitAck) {
      if (ack.runId && ack.contentHash) acks.set(ack.runId, ack)
    },
    shouldHideOnDisconnect: isProvisional,
    /** Speech can't be taken back: a run that was never confirmed stays silent, even once disarmed. */
    shouldWithholdAutoVoice: (runId: string) => everArmed.has(runId) && !isCommitted(runId),
    hasAnyArmedUncommitted: (skip: (runId: string) => boolean = () => false) =>
      [...armed].some(runId => isProvisional(runId) && !skip(runId)),
    forget(runId: string) {
      acks.delete(runId)
      disarmRun(runId)
    },
    reset() {
      for (const table of [acks, armed, everArmed, negotiatedStreams, runByStream]) table.clear()
    },
  }
}
