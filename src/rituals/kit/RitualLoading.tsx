import { testIdProps } from '@/ui/testIdProps.ts'

/** Shows up only when the wait is long enough to be noticed. */
export const RitualLoading = () => (
  <div
    className="flex flex-1 animate-mask-in items-center justify-center font-body text-13 text-ink-faint tracking-[0.12em] [animation-delay:400ms]"
    {...testIdProps('chat.liuyao.ritual-loading')}
  >
    请稍候…
  </div>
)
