import { type ComponentType, useState } from 'react'
import { NETWORK_ERROR_TEXT } from '@/api/failures/describeRequestError.ts'
import { tellMissingCode } from '@/platform/tellMissingCode.ts'
import { clock } from '@/shared/clock.ts'
import type { ReportListRow } from '@/shared/reports/reportListItems.ts'
import type { ReportUnlockerProps } from './ReportUnlocker.tsx'

/** Unlocks one report at a time. Most visits need none of the code for it: it loads with the first tap. */
export function useReportUnlocking() {
  const [Unlocker, setUnlocker] = useState<ComponentType<ReportUnlockerProps> | null>(null)
  const [report, setReport] = useState<ReportListRow | null>(null)
  const [isBusy, setIsBusy] = useState(false)

  async function unlock(row: ReportListRow) {
    if (isBusy) return
    setIsBusy(true)
    // Another tap on the same report is another attempt.
    setReport({ ...row })
    const tappedAtMs = clock.now()
    try {
      const { ReportUnlocker } = await import('./ReportUnlocker.tsx')
      setUnlocker(() => ReportUnlocker)
    } catch {
      setIsBusy(false)
      void tellMissingCode(NETWORK_ERROR_TEXT, tappedAtMs)
    }
  }

  return {
    unlock,
    unlockingId: isBusy ? report?.artifactId : undefined,
    overlay: Unlocker && report && <Unlocker report={report} onBusyChange={setIsBusy} />,
  }
}
