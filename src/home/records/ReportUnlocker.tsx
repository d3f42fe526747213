import { useEffect, useEffectEvent } from 'react'
import { ReportCardCashier } from '@/commerce/reportCards/ReportCardCashier.tsx'
import { UnlockGuide } from '@/commerce/reportCards/UnlockGuide.tsx'
import { useReportUnlock } from '@/commerce/reportCards/useReportUnlock.ts'
import { openReport } from '@/navigation/openReport.ts'
import { usePageOnTop } from '@/navigation/usePageOnTop.ts'
import type { ReportListRow } from '@/shared/reports/reportListItems.ts'

export interface ReportUnlockerProps {
  /** Each new one is unlocked at once. */
  report: ReportListRow
  onBusyChange: (isBusy: boolean) => void
}

export function ReportUnlocker({ report, onBusyChange }: ReportUnlockerProps) {
  const isOnTop = usePageOnTop()
  const unlock = useReportUnlock({
    resolveReportType: artifactId => (artifactId === report.artifactId ? report.reportType : null),
    // Whoever has begun to read something else meanwhile isn't interrupted.
    onOpened: ({ artifactId }) => artifactId === report.artifactId && isOnTop && openReport(report),
  })
  const { busy } = unlock

  const start = useEffectEvent(() => unlock.start(report.artifactId))
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new report is the wish to unlock it
  useEffect(() => void start(), [report])
  useEffect(() => onBusyChange(busy), [busy, onBusyChange])

  return (
    <>
      <UnlockGuide unlock={unlock} />
      <ReportCardCashier cashier={unlock.cashier} />
    </>
  )
}
