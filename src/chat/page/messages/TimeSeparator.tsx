import { useEffect, useReducer } from 'react'
import { usePageVisible } from '@/pagestack/usePageShow.ts'
import { formatChatTime } from '@/shared/chat/formatChatTime.ts'
import { eachMidnight } from '@/shared/eachMidnight.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

export function TimeSeparator({ timeMs }: { timeMs: number }) {
  // An app stays open over night, and may be in another time zone when it is shown again.
  const isVisible = usePageVisible()
  const [, drawAgain] = useReducer((count: number) => count + 1, 0)
  useEffect(() => (isVisible ? eachMidnight(drawAgain) : undefined), [isVisible])
  return (
    <div className="flex w-full justify-center" {...testIdProps('chat.time-separator')}>
      <span className="tv-chat-time-sep font-chat text-12 text-ink-ghost tracking-[0.4px]">
        {formatChatTime(timeMs)}
      </span>
    </div>
  )
}
