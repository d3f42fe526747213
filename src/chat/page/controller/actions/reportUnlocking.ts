import type { OpenedReport } from '@/commerce/reportCards/useReportUnlock.ts'
import { createStore } from '@/state/createStore.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'

interface UnlockRequest {
  artifactId: string
  /** Opens the report. */
  navigate(): void
}

/** The user sees the card lose its lock. */
const UNLOCK_OPEN_DWELL_MS = 1200

export type ReportUnlocking = ReturnType<typeof createReportUnlocking>

/** The way to a locked report that the user has tapped: they unlock it, and it opens. */
export function createReportUnlocking(
  { clock, pageStack }: Pick<ChatControllerContext, 'clock' | 'pageStack'>,
  pageKey: string,
) {
  const useUnlocking = createStore(() => ({ request: null as UnlockRequest | null, startingId: '' }), {
    name: 'reportUnlocking',
  })
  /** The way to each report: the one that opens may have been tapped before the last. */
  const ways = new Map<string, () => void>()

  /** Whoever has gone on to another page isn't called away from it. */
  function openAfterUnlock(navigate: () => void, dwellMs: number) {
    clock.after(dwellMs, () => {
      if (pageStack.top()?.key === pageKey) navigate()
    })
  }

  return {
    useUnlocking,
    startReportUnlock(request: UnlockRequest) {
      ways.set(request.artifactId, request.navigate)
      useUnlocking.setState({ request })
    },
    setStartingId: (startingId: string) => useUnlocking.setState({ startingId }),
    openUnlockedReport({ artifactId, consumed, isAwaited }: OpenedReport) {
      useUnlocking.setState({ request: null })
      const navigate = ways.get(artifactId)
      ways.delete(artifactId)
      if (navigate && isAwaited) openAfterUnlock(navigate, consumed ? UNLOCK_OPEN_DWELL_MS : 0)
    },
  }
}
