/*
 * Brings in the ritual overlay for the conversation in charge and connects it to the controller.
 * Its code is requested once the page has been at rest for a while, or at once when a ritual
 * starts earlier. The overlay is keyed by conversation, so another conversation mounts a fresh
 * one.
 */
import { useEffect, useState } from 'react'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import type { LockedReport } from '@/rituals/overlay/RitualProps.ts'
import { clock } from '@/shared/clock.ts'
import { reportPagePathFor } from '@/shared/reports/reportListItems.ts'
import { artifactReportQuery, buildReportQuery } from '../cards/reportQueries.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { useLateComponent } from './useLateComponent.ts'

/** When the page has moved in, so that the first ritual needn't wait for its code. */
const AT_REST_MS = 3000

/** A covered chat page shows the same conversation: only the one in charge takes part in its ritual. */
export function RitualLayer({ controller }: { controller: ChatController }) {
  const place = controller.useChatPage(({ isInCharge, place }) => (isInCharge ? place : null))
  const activeRitual = useChatStore(chat => chat.activeRitual)
  const [attempt, setAttempt] = useState(0)
  // Hands back what `clock.after` returns, which the effect below passes to React as its cleanup.
  const tryAfter = (ms: number) => clock.after(ms, () => setAttempt(attempt + 1))
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => tryAfter(AT_REST_MS), [])
  // The second argument is null until the first timer raises `attempt` from 0 to 1, which requests
  // the code ahead of use. During a ritual it joins run and attempt, so the callback's later
  // increment makes a new value and asks again.
  const Overlay = useLateComponent(
    () => import('@/rituals/overlay/ActiveRitualOverlay.tsx'),
    activeRitual ? `${activeRitual.runId} ${attempt}` : attempt || null,
    () => activeRitual && tryAfter(AT_REST_MS),
  )
  // The return comes after all hooks, and it narrows `place` to a conversation for the ids below.
  if (place?.kind !== 'conversation' || !Overlay) return null
  const { conversationId, workspaceId } = place

  function unlock(skillId: string, report: LockedReport) {
    const path = reportPagePathFor(skillId)
    const queryFor = skillId === 'skill.bazi' ? buildReportQuery : artifactReportQuery
    controller.reportUnlocking.startReportUnlock({
      artifactId: report.artifactId,
      // Handed over for the unlocking to call, not run here. A skill without a report page has no
      // path, and then nothing is pushed.
      navigate: () => path && routeNavigator.push(`${path}?${queryFor(report, conversationId)}`),
    })
  }

  return (
    <Overlay
      key={conversationId}
      workspaceId={workspaceId}
      conversationId={conversationId}
      position={controller.ritual}
      onGiveUp={controller.ritual.giveUp}
      onOpenLockedReport={unlock}
    />
  )
}
