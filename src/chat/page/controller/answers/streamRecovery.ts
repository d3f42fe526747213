import { RECONNECT_BACKOFF_BASE_MS } from '@/chat/engine/runs/backgroundRuns.ts'
import type { HttpErrorKind } from '@/shared/HttpError.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { decideStreamRecovery } from './decideStreamRecovery.ts'
import type { ReconcileRuns } from './reconcileRuns.ts'
import type { RunReplays } from './runReplays.ts'

const GOES_ON_TEXT = '网络不稳,这一轮已转到后台继续生成 —— 稍后回到本会话即可看到结果。'

interface StreamRecoveryNeeds {
  replays: RunReplays
  reconcileRuns: ReconcileRuns
  tellFailure: (text: string) => void
}

/** A lost connection costs no answer: its runs are told again, twice at most before the user hears of it. */
export function createStreamRecovery(
  { chat, clock, liveConversationId }: ChatControllerContext,
  { replays, reconcileRuns, tellFailure }: StreamRecoveryNeeds,
) {
  const attempts = new Map<string, number>()

  function reopen(runId: string) {
    const attempt = (attempts.get(runId) ?? 0) + 1
    attempts.set(runId, attempt)
    const conversationId = liveConversationId()
    const open = () => {
      if (liveConversationId() !== conversationId) return
      // A replay that is refused counts as lost, too: the server may be starting again.
      replays.open(runId, {
        key: `timeout-reconnect-${runId}-${attempt}`,
        onLost: () => void recover([runId], 'network'),
      })
    }
    if (attempt === 1) open()
    else clock.after(RECONNECT_BACKOFF_BASE_MS, open)
  }

  /** False when this is no matter of the connection: then the error itself has to be told. */
  function recover(servedRunIds: readonly string[], errKind: HttpErrorKind | undefined): boolean {
    const recovery = decideStreamRecovery({ errKind, servedRunIds, attempts })
    if (recovery.action === 'reconnect') {
      recovery.runIds.forEach(reopen)
      return true
    }
    if (recovery.action === 'passthrough') {
      servedRunIds.forEach(chat.getState().hideRunOnDisconnect)
      return false
    }
    for (const runId of servedRunIds) {
      attempts.delete(runId)
      reconcileRuns.addLost(runId)
    }
    tellFailure(GOES_ON_TEXT)
    return true
  }

  return recover
}
