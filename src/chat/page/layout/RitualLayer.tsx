import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import type { LockedReport } from '@/rituals/overlay/RitualProps.ts'
import { reportPagePathFor } from '@/shared/reports/reportListItems.ts'
import { artifactReportQuery, buildReportQuery } from '../cards/reportQueries.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { useLateComponent } from './useLateComponent.ts'
import { usePageShowRevision } from './usePageShowRevision.ts'

/** A covered chat page shows the same conversation: only the one in charge takes part in its ritual. */
export function RitualLayer({ controller }: { controller: ChatController }) {
  const place = controller.useChatPage(({ isInCharge, place }) => (isInCharge ? place : null))
  const pageShowRevision = usePageShowRevision()
  const activeRitual = useChatStore(chat => chat.activeRitual)
  const Overlay = useLateComponent(
    () => import('@/rituals/overlay/ActiveRitualOverlay.tsx'),
    activeRitual ?? pageShowRevision,
  )
  if (place?.kind !== 'conversation' || !Overlay) return null
  const { conversationId, workspaceId } = place

  function unlock(skillId: string, report: LockedReport) {
    const path = reportPagePathFor(skillId)
    const queryFor = skillId === 'skill.bazi' ? buildReportQuery : artifactReportQuery
    controller.reportUnlocking.startReportUnlock({
      artifactId: report.artifactId,
      navigate: () => path && routeNavigator.push(`${path}?${queryFor(report, conversationId)}`),
    })
  }

  return (
    <Overlay
      key={conversationId}
      workspaceId={workspaceId}
      conversationId={conversationId}
      pageShowRevision={pageShowRevision}
      onAborted={controller.findAnswers}
      onCemingExitAbort={controller.guide.skillAborted}
      onOpenLockedReport={unlock}
    />
  )
}
