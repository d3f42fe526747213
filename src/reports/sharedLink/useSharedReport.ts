import { type ReactNode, useEffect, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import type { SharedReportFull, SharedReportPreview } from '@/api/reportEndpoints.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { textOf } from '@/shared/looseFields.ts'
import type { SharedReportView } from '@/shared/shareTexts.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useSessionRestored } from '@/state/useSessionRestored.ts'
import { drawSharedReport } from './drawSharedReport.ts'

export type SharedReportState =
  | { kind: 'loading' | 'expired' | 'failed' }
  | { kind: 'preview'; shared: SharedReportPreview }
  /** `drawing` is null for a report that only its texts can be shown of. */
  | { kind: 'full'; shared: SharedReportFull; drawing: ReactNode }

/** The beginning of a shared report for visitors, all of it for whoever is signed in. */
export function useSharedReport(shareToken: string, view?: SharedReportView) {
  const [state, setState] = useState<SharedReportState>({ kind: 'loading' })
  const [tries, setTries] = useState(1)
  const isRestored = useSessionRestored()
  const isSignedIn = useSessionStore(({ token }) => token !== null)
  const sessionNumber = useSessionStore(session => session.sessionNumber)

  // biome-ignore lint/correctness/useExhaustiveDependencies: another login and another try ask anew
  useEffect(() => {
    let isCurrent = true
    const show = (next: SharedReportState) => isCurrent && setState(next)
    show({ kind: 'loading' })
    if (isRestored) loadSharedReport(shareToken, isSignedIn, view).then(show)
    return () => {
      isCurrent = false
    }
  }, [shareToken, view, isRestored, isSignedIn, sessionNumber, tries])

  return { state, retry: () => setTries(count => count + 1) }
}

/** What the server left out is empty: the page stands all the same. */
const readShared = <Shared extends SharedReportPreview | SharedReportFull>(answer: Shared): Shared => ({
  ...answer,
  skill: textOf(answer?.skill),
  shareLabel: textOf(answer?.shareLabel),
})

async function loadSharedReport(
  shareToken: string,
  isSignedIn: boolean,
  view?: SharedReportView,
): Promise<SharedReportState> {
  if (!shareToken) return { kind: 'expired' }
  try {
    if (!isSignedIn) {
      return { kind: 'preview', shared: readShared(await quietApiClient.getSharedReportPreview(shareToken)) }
    }
    const shared = readShared(await quietApiClient.getSharedReportFull(shareToken))
    return { kind: 'full', shared, drawing: await drawSharedReport(shared, view) }
  } catch (error) {
    return { kind: error instanceof HttpError && error.status === 410 ? 'expired' : 'failed' }
  }
}
