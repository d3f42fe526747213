/*
 * Stacks what follows the newest message: debug output, questions to the user, credit notices and
 * room for the report pills. The notices have two sources, the error of the chat read as an upsell
 * and the reminder of a low balance.
 */
import { quotaUpsellFromPrecheck } from '@/chat/engine/messages/quotaUpsell.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { ReportPillsRoom } from '../layout/ReportProgressPills.tsx'
import { useLateComponent } from '../layout/useLateComponent.ts'
import { HexagramQuestionConfirm } from './questions/HexagramQuestionConfirm.tsx'
import { QuestionCards } from './questions/QuestionCards.tsx'
import type { RowSetting } from './RowSetting.ts'
import { useLowBalanceReminder } from './useLowBalanceReminder.ts'

/** What waits for the user below the newest message. */
export function ListTail({ controller, ChatDebug }: Pick<RowSetting, 'controller' | 'ChatDebug'>) {
  const errorCode = useChatStore(({ chat }) => chat.errorCode)
  const errorVars = useChatStore(({ chat }) => chat.errorVars)
  const signal = quotaUpsellFromPrecheck(errorCode, errorVars)
  const { reminder, dismiss } = useLowBalanceReminder()
  // The string changes with the error or the threshold. If a load failed at threshold 20, a
  // reminder at 10 makes a new occasion and it is tried again; a mere redraw doesn't. Once loaded,
  // the component stays mounted, even with nothing to show.
  const CreditNotices = useLateComponent(
    () => import('./CreditNotices.tsx'),
    signal || reminder ? `${errorCode} ${reminder?.threshold}` : null,
  )
  return (
    <>
      {ChatDebug && <ChatDebug part="tail" controller={controller} />}
      <HexagramQuestionConfirm controller={controller} />
      <QuestionCards controller={controller} />
      {CreditNotices && <CreditNotices signal={signal} reminder={reminder} onReminderTap={dismiss} />}
      <ReportPillsRoom />
    </>
  )
}
