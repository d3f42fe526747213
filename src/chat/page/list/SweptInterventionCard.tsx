/*
 * Turns an intervention into a notice and draws it in a bordered card, with the notice's variant
 * as a data attribute.
 */
import type { Intervention } from '@/chat/engine/messages/Intervention.ts'
import { presentIntervention } from '@/chat/engine/messages/presentIntervention.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { SafetyNotice } from '../messages/SafetyNotice.tsx'

interface SweptInterventionCardProps {
  /**
   * Goes into the outer test id only, which tells several such rows apart; the inner id is the
   * same for all.
   */
  messageId: string
  intervention: Intervention
}

/** A safety notice that was put into the conversation afterwards. */
export function SweptInterventionCard({ messageId, intervention }: SweptInterventionCardProps) {
  // The attribute and the text both come from this one value, so they can't disagree.
  const notice = presentIntervention(intervention)
  return (
    <div {...testIdProps(`chat.swept-intervention-row.${messageId}`)}>
      <div
        className="flex flex-col gap-10 rounded-card border border-hair bg-paper-card p-16 shadow-paper"
        data-intervention-variant={notice.variant}
        {...testIdProps('chat.swept-intervention')}
      >
        <SafetyNotice notice={notice} tid="chat.swept-intervention" />
      </div>
    </div>
  )
}
