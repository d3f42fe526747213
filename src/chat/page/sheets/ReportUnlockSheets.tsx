/*
 * Connects the chat's unlock requests to the unlock flow and its two sheets. A request in the
 * unlocking store starts the flow; when the report is unlocked, openUnlockedReport takes over.
 */
import { useEffect, useState } from 'react'
import { createReportTypeResolver } from '@/api/createReportTypeResolver.ts'
import { ReportCardCashier } from '@/commerce/reportCards/ReportCardCashier.tsx'
import { UnlockGuide } from '@/commerce/reportCards/UnlockGuide.tsx'
import { useReportUnlock } from '@/commerce/reportCards/useReportUnlock.ts'
import type { ReportUnlocking } from '../controller/actions/reportUnlocking.ts'

export default function ReportUnlockSheets({ unlocking }: { unlocking: ReportUnlocking }) {
  const request = unlocking.useUnlocking(state => state.request)
  const [resolveReportType] = useState(() => createReportTypeResolver())
  const unlock = useReportUnlock({ onOpened: unlocking.openUnlockedReport, resolveReportType })

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each request
  useEffect(() => {
    if (request) void unlock.start(request.artifactId)
  }, [request])
  // Copies the flow's starting id back into the store, where code outside these sheets can see
  // which report is being started.
  useEffect(() => unlocking.setStartingId(unlock.startingId), [unlocking, unlock.startingId])

  return (
    <>
      <UnlockGuide unlock={unlock} />
      <ReportCardCashier cashier={unlock.cashier} />
    </>
  )
}
