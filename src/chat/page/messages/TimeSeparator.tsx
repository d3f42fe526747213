import { formatChatTime } from '@/shared/chat/formatChatTime.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

export const TimeSeparator = ({ timeMs }: { timeMs: number }) => (
  <div className="flex w-full justify-center" {...testIdProps('chat.time-separator')}>
    <span className="tv-chat-time-sep font-chat text-12 text-ink-ghost tracking-[0.4px]">
      {formatChatTime(timeMs)}
    </span>
  </div>
)
