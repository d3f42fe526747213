import { Typography } from '@/ui/Typography.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

/** Comes a moment late: a conversation that is still opening isn't empty. */
export const ChatEmptyState = () => (
  <div
    className="flex min-h-[360px] animate-mask-in flex-1 flex-col items-center justify-center gap-18 text-ink-soft [animation-delay:200ms]"
    {...testIdProps('chat.empty-state')}
  >
    <div className="flex size-76 items-center justify-center rounded-full border border-hair bg-paper-card font-brush text-36 text-ink-soft shadow-paper">
      道
    </div>
    <Typography level="handwritten">有什么想说的，慢慢说</Typography>
  </div>
)
