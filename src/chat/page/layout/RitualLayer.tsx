import { ActiveRitualOverlay } from '@/rituals/overlay/ActiveRitualOverlay.tsx'
import type { ChatController } from '../controller/createChatController.ts'
import { usePageShowRevision } from './usePageShowRevision.ts'

/** A covered chat page shows the same conversation: only the one in charge takes part in its ritual. */
export function RitualLayer({ controller }: { controller: ChatController }) {
  const place = controller.useChatPage(({ isInCharge, place }) => (isInCharge ? place : null))
  const pageShowRevision = usePageShowRevision()
  if (place?.kind !== 'conversation') return null
  return (
    <ActiveRitualOverlay
      key={place.conversationId}
      workspaceId={place.workspaceId}
      conversationId={place.conversationId}
      pageShowRevision={pageShowRevision}
      onAborted={controller.findAnswers}
      onOpenLockedReport={() => {}}
    />
  )
}
