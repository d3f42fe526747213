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
  const useUnlocking = createStore(() => ({ request: null as UnlockRequest | null }), {
    name: 'reportUnlocking',
  })

  /** Whoever has gone on to another page isn't called away from it. */
  function openAfterUnlock(navigate: () => void, dwellMs: number) {
    clock.after(dwellMs, () => {
      if (pageStack.top()?.key === pageKey) navigate()
    })
  }

  return {
    useUnlocking,
    /** A later request takes the place of an earlier one. */
    startReportUnlock: (request: UnlockRequest) => useUnlocking.setState({ request }),
    openUnlockedReport({ consumed }: { consumed: boolean }) {
      const { request } = useUnlocking.getState()
      useUnlocking.setState({ request: null })
      if (request) openAfterUnlock(request.navigate, consumed ? UNLOCK_OPEN_DWELL_MS : 0)
    },
  }
}
