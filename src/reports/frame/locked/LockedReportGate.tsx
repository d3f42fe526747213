import { useEffect } from 'react'
import { ReportCardCashier } from '@/commerce/reportCards/ReportCardCashier.tsx'
import { UnlockGuide } from '@/commerce/reportCards/UnlockGuide.tsx'
import { useReportUnlock } from '@/commerce/reportCards/useReportUnlock.ts'
import { LockedReportPlaceholder } from './LockedReportPlaceholder.tsx'
import type { LockedReportSummary } from './lockedReportInfo.ts'

interface LockedReportGateProps {
  info: LockedReportSummary
  /** The report can be read now: the page loads it again. */
  onUnlocked: () => void
}

export function LockedReportGate({ info, onUnlocked }: LockedReportGateProps) {
  const { artifactId, accessStatus, reportType = null } = info
  const unlock = useReportUnlock({ onOpened: onUnlocked, resolveReportType: () => reportType })

  // The user may have left while paying for this very report.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each report and state
  useEffect(() => {
    if (accessStatus === 'unlocking' || accessStatus === 'unlocked') return
    void unlock.recoverPendingPurchase(artifactId)
  }, [artifactId, accessStatus])

  return (
    <>
      <LockedReportPlaceholder
        info={info}
        onUnlock={() => void unlock.start(artifactId)}
        busy={unlock.busy}
        paymentRecoveryStage={unlock.recoveryStage}
        onPaymentRecoveryDismiss={unlock.dismissRecovery}
      />
      <UnlockGuide unlock={unlock} />
      <ReportCardCashier cashier={unlock.cashier} />
    </>
  )
}
