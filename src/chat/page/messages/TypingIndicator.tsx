import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { PulsingDots } from './PulsingDots.tsx'

interface TypingIndicatorProps {
  messageId: string
  /** What the master is busy with. */
  activity?: string
  /** Keeps away from the text above. */
  spaced: boolean
}

/** As high as the first line of the answer that takes its place. */
export const TypingIndicator = ({ messageId, activity, spaced }: TypingIndicatorProps) => (
  <div className={classNames('flex h-[1.7em] items-center gap-8', spaced && 'mt-4')}>
    {activity && (
      <span
        className="font-chat text-13 text-ink-faint"
        {...testIdProps(`chat.typing-activity.${messageId}`)}
      >
        {activity}
      </span>
    )}
    <span className="inline-flex" {...testIdProps('chat.typing-indicator')}>
      <PulsingDots />
    </span>
  </div>
)
