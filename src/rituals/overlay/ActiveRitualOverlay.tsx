/*
 * Lays the active ritual from the chat store over the chat, in the colours of its skill's room.
 * The store decides whether it is open; a remembered snapshot keeps the room drawn while it fades
 * after the ritual is gone. The run made here is passed to RitualStage, which is keyed by run id
 * and so starts afresh with each ritual. Effects keep the system bars in step and end a ritual
 * that was aborted.
 */
import { useEffect, useMemo } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { usePageShow, usePageVisible } from '@/pagestack/usePageShow.ts'
import { applySystemBarTheme } from '@/platform/systemBars.ts'
import { classNames } from '@/ui/classNames.ts'
import { useLastVisible } from '@/ui/layers/useLastVisible.ts'
import { usePresence } from '@/ui/layers/usePresence.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { createRitualRun, type RitualPosition } from './createRitualRun.ts'
import type { LockedReport } from './RitualProps.ts'
import { RitualStage } from './RitualStage.tsx'
import { RITUAL_ROOMS } from './ritualRooms.ts'
import './ritualRoom.css'

/** As long as the room takes to fade. */
const LEAVE_MS = 420

interface ActiveRitualOverlayProps {
  workspaceId: string
  conversationId: string
  position: RitualPosition
  onGiveUp: () => void
  /**
   * The stage passes only the report; the skill id is added here from the snapshot.
   */
  onOpenLockedReport: (skillId: string, report: LockedReport) => void
}

/** Covers the chat while a ritual of its conversation goes on. One page at a time may show it. */
export default function ActiveRitualOverlay({
  workspaceId,
  conversationId,
  position,
  onGiveUp,
  onOpenLockedReport,
}: ActiveRitualOverlayProps) {
  // Position is compared by identity, so the parent has to pass the same object between renders,
  // or each render would build a new run.
  const run = useMemo(
    () => createRitualRun({ chat: useChatStore, api: quietApiClient, position }, workspaceId, conversationId),
    [position, workspaceId, conversationId],
  )
  const ritual = useChatStore(({ activeRitual }) => activeRitual)
  const isOpen = ritual !== null
  const { shown, closing } = usePresence(isOpen, LEAVE_MS)
  // Once the ritual is null there is nothing left to draw from, yet the room stays up for
  // LEAVE_MS; this supplies its last content.
  const snapshot = useLastVisible(isOpen, ritual)
  const room = snapshot && RITUAL_ROOMS[snapshot.skillId]

  // The birth data or the reports may have changed on another page.
  usePageShow(() => {
    // Only the step that confirms the birth data is refreshed, and a failed refresh is dropped
    // without a message.
    if (ritual?.cursor === 'confirm_birth') run.recover().catch(() => {})
  })

  // Depends on isOpen and not on shown, so the bars change back as the fade begins.
  const bars = isOpen ? room?.bars : undefined
  const isVisible = usePageVisible()
  useEffect(() => {
    // A hidden page must not colour the bars of the page in front. The cleanup restores paper when
    // this page is hidden, closes or unmounts.
    if (!bars || !isVisible) return
    applySystemBarTheme(bars)
    return () => applySystemBarTheme('paper')
  }, [bars, isVisible])

  const isAborted = ritual?.status === 'aborted'
  // Writing to the store while rendering isn't allowed in React, so this waits for an effect.
  useEffect(() => {
    if (isAborted) useChatStore.getState().endActiveRitual()
  }, [isAborted])

  // Stays below the hooks, since React needs them to run in the same order on every render. A
  // skill without a room shows nothing.
  if (!shown || !snapshot || !room) return null
  const [glow, edge] = room.glow
  return (
    <div
      inert={closing}
      className={classNames(
        'tv-ritual-room fixed inset-0 z-120 flex flex-col overflow-hidden',
        closing && 'tv-ritual-room-leaving',
      )}
      style={{ background: `radial-gradient(120% 80% at 50% 36%, ${glow} 0%, ${edge} 100%)` }}
      {...testIdProps(room.testIds[0])}
    >
      <RitualStage
        key={snapshot.runId}
        snapshot={snapshot}
        room={room}
        run={run}
        onGiveUp={onGiveUp}
        onOpenLockedReport={report => onOpenLockedReport(snapshot.skillId, report)}
      />
    </div>
  )
}
