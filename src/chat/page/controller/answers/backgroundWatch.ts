import {
  classifyPendingJobs,
  nextReconnectBackoff,
  type ReconnectBackoff,
  trackedRunIds,
} from '@/chat/engine/runs/backgroundRuns.ts'
import { jobsOfRun } from '@/chat/engine/runs/PendingAsyncJob.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { OpenStreams } from './openStreams.ts'
import type { ReconcileRuns } from './reconcileRuns.ts'
import { finishLastMessage, type RunReplays } from './runReplays.ts'

const WATCH_INTERVAL_MS = 15_000

interface BackgroundWatchNeeds {
  streams: OpenStreams
  replays: RunReplays
  reconcileRuns: ReconcileRuns
}

/** Listens again to runs that go on without a stream: reports being written, answers not yet confirmed. */
export function createBackgroundWatch(
  { chat, clock, isInCharge }: ChatControllerContext,
  { streams, replays, reconcileRuns }: BackgroundWatchNeeds,
) {
  const backoffs = new Map<string, ReconnectBackoff>()
  let stop = () => {}

  /** The runs of reports and rituals; the others are only in `reconcileRuns`. */
  const backgroundRunIds = () => {
    const { pendingAsyncJobs, ritualReportRunIds } = chat.getState()
    return trackedRunIds(pendingAsyncJobs, ritualReportRunIds)
  }

  function tick() {
    const served = streams.servedRunIds()
    const unconfirmed = sortUnconfirmed(served)
    const background = backgroundRunIds()
    const { pendingAsyncJobs } = chat.getState()
    for (const runId of backoffs.keys()) {
      if (!background.has(runId) && !reconcileRuns.entries.has(runId)) backoffs.delete(runId)
    }
    for (const runId of [...new Set([...background, ...unconfirmed])].sort()) {
      if (served.has(runId)) continue
      const { reconnect, entry } = nextReconnectBackoff(backoffs.get(runId), clock.now())
      backoffs.set(runId, entry)
      if (!reconnect) continue
      const isAwaited = unconfirmed.includes(runId) || jobsOfRun(pendingAsyncJobs, runId).length > 0
      replays.open(runId, { key: `asyncwatch-${runId}`, isMuted: !isAwaited })
    }
  }

  /** Those to be asked for again. What nobody has confirmed for too long disappears. */
  function sortUnconfirmed(served: ReadonlySet<string>): string[] {
    const { hideRunOnDisconnect, autoVoiceDisarmStaleRun, finalizeReconnectedRuns } = chat.getState()
    const { resubscribe, staleHide, settled } = classifyPendingJobs(
      reconcileRuns.entries,
      reconcileRuns.isOpen,
      served,
      clock.now(),
    )
    for (const runId of staleHide) {
      hideRunOnDisconnect(runId)
      autoVoiceDisarmStaleRun(runId)
      finalizeReconnectedRuns(new Set([runId]))
    }
    if (staleHide.length > 0) finishLastMessage({ chat }, streams)
    reconcileRuns.remove([...staleHide, ...settled])
    return resubscribe
  }

  return {
    /** Looks at once, then again and again for as long as there is something to watch. */
    restart() {
      stop()
      stop = () => {}
      if (!isInCharge() || (backgroundRunIds().size === 0 && reconcileRuns.entries.size === 0)) return
      const cancelFirst = clock.after(0, tick)
      const cancelLater = clock.every(WATCH_INTERVAL_MS, tick)
      stop = () => {
        cancelFirst()
        cancelLater()
      }
    },
    stop: () => stop(),
  }
}
