/*
 * Asks for the reasons behind a thumb and sends them together with an optional comment. The sheet
 * is visible while the page holds a feedback layer; the form inside keeps the picked tags and the
 * text as its own state and hands them, with the layer, to submitFeedback. A stored answer brings
 * a toast and closes the layer, while one that isn't stored leaves the form as it was for another
 * try.
 */
import { useState } from 'react'
import { FEEDBACK_REASON_TAGS } from '@/chat/engine/messages/feedback.ts'
import { notifier } from '@/platform/notifier.ts'
import { Button } from '@/ui/Button.tsx'
import { classNames } from '@/ui/classNames.ts'
import { TextField } from '@/ui/fields/TextField.tsx'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatLayerOf } from '../controller/actions/ChatLayer.ts'
import type { ChatController } from '../controller/createChatController.ts'
import type { ChatLayerProps } from './ChatLayerProps.ts'
import { SheetCloseButton } from './SheetCloseButton.tsx'

const MAX_COMMENT_LENGTH = 500
/**
 * Matters for the look alone: this tag has a dashed border until it is chosen, and is sent like
 * the other reasons.
 */
const OTHER_TAG = '其他'

const PROMPTS = {
  like: '说说哪里打动了你，让老师知道。',
  dislike: '我们想知道你对这段解读不满意的原因，帮老师改进。',
}

/** Why a thumb went up or down. */
export default function FeedbackSheet({ layer, controller }: ChatLayerProps<'feedback'>) {
  // The key ties the form's state to one message and one thumb. When the layer moves to another
  // message, or from like to dislike, React mounts a fresh form, so no tag from the earlier list
  // stays picked.
  return (
    <BottomSheet visible={layer !== null} onClose={controller.messageActions.closeLayer}>
      {layer && (
        <FeedbackForm key={layer.messageId + layer.sentiment} layer={layer} controller={controller} />
      )}
    </BottomSheet>
  )
}

interface FeedbackFormProps {
  layer: ChatLayerOf<'feedback'>
  controller: ChatController
}

function FeedbackForm({ layer, controller }: FeedbackFormProps) {
  const { closeLayer } = controller.messageActions
  const [reasons, setReasons] = useState<string[]>([])
  const [comment, setComment] = useState('')
  const [isSubmitting, setIsSubmitting] = useState(false)
  // One tag or one visible character is enough: three spaces and no tag keep the button off, one
  // tag and an empty comment turn it on. The trim serves this check only; the comment is sent as
  // typed.
  const canSubmit = !isSubmitting && (reasons.length > 0 || comment.trim() !== '')

  const toggle = (tag: string) =>
    setReasons(reasons.includes(tag) ? reasons.filter(other => other !== tag) : [...reasons, tag])

  // The button is off from the first tap until the answer is in, so a form has one request under
  // way at a time. The early return on a false result skips closeLayer, which keeps the tags and
  // the text.
  async function submit() {
    setIsSubmitting(true)
    const isStored = await controller.feedback.submitFeedback(layer, { reasons, comment })
    setIsSubmitting(false)
    if (!isStored) return notifier.toast('反馈未保存,请重试')
    notifier.toast('已收到，谢谢反馈', { icon: 'success' })
    // Another sheet may have taken its place.
    if (controller.useChatPage.getState().layer === layer) closeLayer()
  }

  return (
    <div
      className="px-20 pt-20 pb-[calc(20px+env(safe-area-inset-bottom,0px))] font-chat"
      {...testIdProps('chat.feedback-sheet')}
    >
      <div className="flex items-center justify-between">
        <h2 className="font-brush text-20 text-ink">反馈</h2>
        <SheetCloseButton onClose={closeLayer} tid="chat.feedback-sheet.close" />
      </div>
      <p className="mt-6 text-14 text-ink-soft leading-[1.7]">{PROMPTS[layer.sentiment]}</p>
      <div className="mt-16 grid grid-cols-3 gap-8">
        {FEEDBACK_REASON_TAGS[layer.sentiment].map(tag => (
          <ReasonTag key={tag} tag={tag} isChosen={reasons.includes(tag)} onToggle={() => toggle(tag)} />
        ))}
      </div>
      <div className="mt-14">
        <TextField
          multiline
          value={comment}
          placeholder="想多说两句？写下来老师会看到（选填）"
          maxLength={MAX_COMMENT_LENGTH}
          onInput={setComment}
          maxHeight={120}
          className="min-h-72 rounded-12 border border-hair bg-paper-card px-12 py-10 text-14 leading-[1.6]"
        />
      </div>
      <Button
        variant="primary"
        disabled={!canSubmit}
        className="mt-16 w-full"
        onClick={() => void submit()}
        data-testid="chat.feedback-sheet.submit"
      >
        {isSubmitting ? '提交中' : '提交反馈'}
      </Button>
    </div>
  )
}

interface ReasonTagProps {
  tag: string
  isChosen: boolean
  onToggle: () => void
}

const ReasonTag = ({ tag, isChosen, onToggle }: ReasonTagProps) => (
  <button
    type="button"
    aria-pressed={isChosen}
    className={classNames(
      'min-h-40 cursor-pointer rounded-12 border px-4 py-8 text-13 leading-[1.4]',
      isChosen ? 'border-cinnabar bg-cinnabar-soft text-cinnabar' : 'border-hair bg-paper-card text-ink-soft',
      tag === OTHER_TAG && !isChosen && 'border-dashed',
    )}
    onClick={onToggle}
    {...testIdProps(`chat.feedback-tag.${tag}`)}
  >
    {isChosen ? `✓ ${tag}` : tag}
  </button>
)
