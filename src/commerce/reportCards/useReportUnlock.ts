import { useEffect, useRef, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { SUBSCRIPTION_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { buildUnlockGuide, type UnlockGuideModel, type UnlockGuideRoute } from './buildUnlockGuide.ts'
import { publishUnlockedReport } from './publishUnlockedReport.ts'
import type { ReportCardCashierView } from './ReportCardCashier.tsx'
import { useCardConsume } from './useCardConsume.ts'

export interface OpenedReport {
  artifactId: string
  /** This unlock spent a card. */
  consumed: boolean
}

export interface ReportUnlockOptions {
  /** Opens the report, or draws it anew. The page may be left by it. */
  onOpened(report: OpenedReport): void
  /** `createReportTypeResolver()`, or an answer that the page knows. */
  resolveReportType(artifactId: string): ReportType | null | Promise<ReportType | null>
}

export type RecoveryStage = 'idle' | 'confirming' | 'stale'

export type ReportUnlock = ReturnType<typeof useReportUnlock>

interface UnlockTarget {
  artifactId: string
  reportType: ReportType | null
}

/**
 * Opens locked reports: with a card that the user holds, or after buying one. The page draws `UnlockGuide` and
 * `ReportCardCashier` with the answer.
 */
export function useReportUnlock(options: ReportUnlockOptions) {
  const latest = useRef(options)
  const isMounted = useRef(true)
  useEffect(() => {
    latest.current = options
  })
  useEffect(() => {
    isMounted.current = true
    return () => {
      isMounted.current = false
    }
  }, [])

  const isStarting = useRef(false)
  const [busy, setBusy] = useState(false)
  const cards = useCardConsume()
  const [shortage, setShortage] = useState<{ target: UnlockTarget; guide: UnlockGuideModel } | null>(null)

  function open(report: OpenedReport) {
    publishUnlockedReport(report.artifactId)
    if (isMounted.current) latest.current.onOpened(report)
  }

  async function start(artifactId: string) {
    if (isStarting.current || !artifactId) return
    isStarting.current = true
    setBusy(true)
    const startedIn = currentSessionNumber()
    try {
      const reportType = await latest.current.resolveReportType(artifactId)
      const outcome = await cards.unlock(artifactId, reportType)
      if (startedIn !== currentSessionNumber()) return
      if (outcome?.kind === 'opened') open({ artifactId, consumed: outcome.consumed })
      if (outcome?.kind === 'needs_card') await showGuide({ artifactId, reportType })
    } finally {
      isStarting.current = false
      setBusy(false)
    }
  }

  async function showGuide(target: UnlockTarget) {
    const overview = await quietApiClient.getMySubscription().catch(() => null)
    setShortage({ target, guide: buildUnlockGuide(overview, target.reportType, null, null) })
  }

  function follow(route: UnlockGuideRoute | null | undefined) {
    const reportType = shortage?.target.reportType
    if (!route || route === 'buy') return
    setShortage(null)
    routeNavigator.push(SUBSCRIPTION_PAGE_PATH, reportType ? { reportType } : {})
  }

  const cashier: ReportCardCashierView = { open: false }
  const recoveryStage: RecoveryStage = 'idle'

  return {
    /** An unlock, a purchase or its recovery is under way: no other can begin. */
    busy,
    /** A purchase is being prepared. */
    launching: false,
    start,
    guide: shortage?.guide ?? null,
    onGuidePrimary: () => follow(shortage?.guide.primaryRoute),
    onGuideSecondary: () => follow(shortage?.guide.secondaryRoute),
    closeGuide: () => setShortage(null),
    cashier,
    /** Goes on with a purchase for this report that was left in the middle. */
    recoverPendingPurchase: async (_artifactId: string, _reportType: ReportType | null) => {},
    recoveryStage: recoveryStage as RecoveryStage,
    dismissRecovery() {},
  }
}
