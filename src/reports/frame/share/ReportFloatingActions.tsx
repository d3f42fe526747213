/*
 * Places the buttons for asking and sharing over a report and holds the one state they share,
 * whether the share menu is open. The share button changes it through `onOpenChange`, and the ask
 * button reads it as `suppressed`.
 */
import { useState } from 'react'
import { ReportAskButton } from '../ask/ReportAskButton.tsx'
import type { ReportRef } from '../ask/ReportRef.ts'
import { ReportShareFab } from './ReportShareFab.tsx'

interface ReportFloatingActionsProps {
  ask: { report: ReportRef; onNavigateToChat: () => void }
  share: { canShare: boolean; onShare: () => void; onDownload: () => Promise<void>; showDownload?: boolean }
  /**
   * Replaced as a whole, so a caller who moves one button has to give both numbers.
   */
  bottomOffsets?: { share: number; ask: number }
}

/** The open share menu stands where the ask button is, which then gives way. */
export function ReportFloatingActions({
  ask,
  share,
  bottomOffsets = { share: 34, ask: 96 },
}: ReportFloatingActionsProps) {
  // The ask button is hidden by this, not unmounted, so its state outlasts the menu.
  const [isShareOpen, setShareOpen] = useState(false)
  return (
    <>
      <ReportAskButton {...ask} bottomOffset={bottomOffsets.ask} suppressed={isShareOpen} />
      <ReportShareFab
        {...share}
        bottomOffset={bottomOffsets.share}
        isOpen={isShareOpen}
        onOpenChange={setShareOpen}
      />
    </>
  )
}
