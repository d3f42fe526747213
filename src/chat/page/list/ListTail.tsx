import { useChatStore } from '@/chat/engine/useChatStore.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { ReportPillsRoom } from '../layout/ReportProgressPills.tsx'
import { useLateComponent } from '../layout/useLateComponent.ts'
import { HexagramQuestionConfirm } from './questions/HexagramQuestionConfirm.tsx'
import { QuestionCards } from './questions/QuestionCards.tsx'

/** What waits for the user below the newest message. */
export function ListTail({ controller }: { controller: ChatController }) {
  // Whoever has had an answer has spent credits.
  const hasSpoken = useChatStore(({ chat }) => chat.status === 'done' || chat.status === 'error')
  const CreditNotices = useLateComponent(() => import('./CreditNotices.tsx'), hasSpoken || null)
  return (
    <>
      <HexagramQuestionConfirm controller={controller} />
      <QuestionCards controller={controller} />
      {CreditNotices && <CreditNotices />}
      <ReportPillsRoom />
    </>
  )
}
