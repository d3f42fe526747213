/*
 * Draws the options of a question as chips below an optional prompt and hands the tapped one to
 * `onPick`. It keeps no state: the answer has to come back as `picked`, and from then on the chips
 * are locked.
 */
import { classNames } from '@/ui/classNames.ts'
import { riseInClass } from '@/ui/classRecipes.ts'
import { noDoubleTap } from '@/ui/layers/doubleTaps.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { ChoiceChip } from '../../cards/ChoiceChip.tsx'
import type { ChoiceOption } from '../../controller/sending/questionAnswers.ts'
import { BUBBLE_INDENT, CHAT_BUBBLE_MAX_WIDTH } from '../../messages/bubbleMetrics.ts'

interface AskChoiceCardProps {
  prompt?: string
  options: readonly ChoiceOption[]
  /** The id of the answer, which can't be changed any more. */
  picked?: string
  onPick: (option: ChoiceOption) => void
  tid: string
}

/**
 * With options `a` and `b` and a `picked` of `b`, neither takes the pointer any more, `a` fades to
 * half and `b` is selected. The check in `onClick` also stops a click that comes without a
 * pointer, as from the keyboard.
 */
export function AskChoiceCard({ prompt, options, picked, onPick, tid }: AskChoiceCardProps) {
  // A prompt without options isn't shown either.
  if (options.length === 0) return null
  return (
    <div
      className={classNames('flex flex-col gap-8', riseInClass())}
      style={{ marginLeft: BUBBLE_INDENT, width: CHAT_BUBBLE_MAX_WIDTH }}
      {...testIdProps(tid)}
    >
      {prompt && <p className="font-chat text-14 text-ink-soft leading-[1.6]">{prompt}</p>}
      {options.map(option => (
        <div
          key={option.id}
          className={classNames(
            'transition-opacity',
            picked !== undefined && 'pointer-events-none',
            picked !== undefined && picked !== option.id && 'opacity-50',
          )}
          // The next question comes up where the one before it was answered.
          {...noDoubleTap}
        >
          <ChoiceChip
            label={option.label}
            selected={picked === option.id}
            onClick={() => picked === undefined && onPick(option)}
          />
        </div>
      ))}
    </div>
  )
}
