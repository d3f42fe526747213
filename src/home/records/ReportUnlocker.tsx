import { useEffect, useEffectEvent, useRef } from 'react'
import { ReportCardCashier } from '@/commerce/reportCards/ReportCardCashier.tsx'
import { UnlockGuide } from '@/commerce/reportCards/UnlockGuide.tsx'
import { useReportUnlock } from '@/commerce/reportCards/useReportUnlock.ts'
import { openReport } from '@/navigation/openReport.ts'
import type { ReportListRow } from '@/shared/reports/reportListItems.ts'

export interface ReportUnlockerProps {
  /** Each new one is unlocked at once. */
  report: ReportListRow
  onBusyChange: (isBusy: boolean) => void
}

export function ReportUnlocker({ report, onBusyChange }: ReportUnlockerProps) {
  /** The one that opens may have been tapped before the last. */
  const tapped = useRef(new Map<string, ReportListRow>())
  const unlock = useReportUnlock({
    resolveReportType: artifactId => tapped.current.get(artifactId)?.reportType ?? null,
    onOpened({ artifactId, isAwaited }) {
      const row = tapped.current.get(artifactId)
      if (row && isAwaited) openReport(row)
    },
  })
  const { busy } = unlock

  const start = useEffectEvent(() => {
    tapped.current.set(report.artifactId, report)
    void unlock.start(report.artifactId)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new report is the wish to unlock it
  useEffect(() => start(), [report])
  useEffect(() => onBusyChange(busy), [busy, onBusyChange])

  return (
    <>
      <UnlockGuide unlock={unlock} />
      <ReportCardCashier cashier={unlock.cashier} />
    </>
  )
}
