/*
 * Draws the buttons for a message in the order of `actions`, or an empty strip in their place. It
 * keeps no state: a tap hands the action to the parent, and the rating comes back as
 * `selectedScore`, which lights up the feedback button with that score.
 */
import { feedbackScore } from '@/chat/engine/messages/feedback.ts'
import {
  asFeedbackAction,
  MESSAGE_ACTION_ICONS,
  MESSAGE_ACTION_METRICS,
  type MessageAction,
} from '@/chat/engine/messages/messageActions.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { MESSAGE_ACTION_LABELS } from './messageActionLabels.ts'

interface MessageInlineActionsProps {
  messageId: string
  /** "reserve" keeps the place free while the message is still being written, so that nothing jumps. */
  slot: 'reserve' | 'row'
  actions: readonly MessageAction[]
  /** The user's rating of the message. */
  selectedScore?: number
  onAction: (action: MessageAction) => void
}

/**
 * The strip and the row both take their height from `itemSize`; changed in only one of them, it
 * would move what stands below when they swap.
 */
const { itemSize, itemGap, iconSize, strokeWidth } = MESSAGE_ACTION_METRICS

export function MessageInlineActions({
  messageId,
  slot,
  actions,
  selectedScore,
  onAction,
}: MessageInlineActionsProps) {
  // The actions are ignored here, so nothing can be tapped yet.
  if (slot === 'reserve') {
    return <div style={{ height: itemSize }} {...testIdProps(`chat.inline-actions-reserve.${messageId}`)} />
  }
  // An action that is no feedback gives null and is never selected, whatever the score.
  const isSelected = (action: MessageAction) => {
    const feedback = asFeedbackAction(action)
    return feedback !== null && feedbackScore(feedback) === selectedScore
  }
  // Only feedback buttons are toggles to a screen reader. For the others `aria-pressed` is
  // undefined and React leaves it out, whereas false would announce a toggle that is off.
  return (
    <div
      className="-ml-5 flex animate-rise-in"
      style={{ height: itemSize, gap: itemGap }}
      {...testIdProps(`chat.inline-actions.${messageId}`)}
    >
      {actions.map(action => (
        <button
          key={action}
          type="button"
          aria-label={MESSAGE_ACTION_LABELS[action]}
          aria-pressed={asFeedbackAction(action) ? isSelected(action) : undefined}
          className="flex cursor-pointer items-center justify-center"
          style={{ width: itemSize, height: itemSize }}
          onClick={() => onAction(action)}
          {...testIdProps(`chat.inline-actions.${action}`)}
        >
          <Icon
            name={MESSAGE_ACTION_ICONS[action]}
            size={iconSize}
            strokeWidth={strokeWidth}
            color={isSelected(action) ? chromeTones.accent : chromeTones.rowMuted}
          />
        </button>
      ))}
    </div>
  )
}
