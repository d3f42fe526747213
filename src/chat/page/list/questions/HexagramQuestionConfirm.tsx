/*
 * Shows the question that waits in `pendingLiuyaoConfirm` and lets the user confirm it or add to
 * it. Both buttons just call `controller.sending`; the card goes away when the store has no such
 * question any more.
 */
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { Button } from '@/ui/Button.tsx'
import { bubbleClass } from '@/ui/classRecipes.ts'
import { DisplayCardRow } from '../../cards/DisplayCardRow.tsx'
import type { ChatController } from '../../controller/createChatController.ts'

/** The master repeats what the hexagram shall be asked. */
export function HexagramQuestionConfirm({ controller: { sending } }: { controller: ChatController }) {
  const question = useChatStore(chat => chat.pendingLiuyaoConfirm?.question)
  // Covers an empty question too, which would leave a pair of empty quotation marks.
  if (!question) return null
  // `extendLiuyaoQuestion` is handed over without its object, so it must not depend on `this`.
  return (
    <div className="px-14 pt-18">
      <DisplayCardRow tid="chat.liuyao.question-confirm">
        <div className={bubbleClass('shixiong', { className: 'w-full' })}>
          <p>你要问的事，我记下了：</p>
          <p className="mt-4 text-ink">「{question}」</p>
          <div className="mt-12 flex flex-wrap gap-8 pb-4">
            <Button
              variant="primary"
              className="flex-1 whitespace-nowrap"
              onClick={() => void sending.confirmLiuyaoQuestion()}
            >
              就此一事 · 起卦
            </Button>
            <Button
              variant="secondary"
              className="flex-1 whitespace-nowrap"
              onClick={sending.extendLiuyaoQuestion}
            >
              再补两句
            </Button>
          </div>
        </div>
      </DisplayCardRow>
    </div>
  )
}
