import { testIdProps } from '@/ui/testIdProps.ts'

/** Something is on its way to the server. */
export const AdvancePendingBar = () => (
  <div
    className="tv-advance-pending pointer-events-none fixed inset-x-0 top-0 z-150 h-[3px] overflow-hidden"
    {...testIdProps('chat.ritual.advance-pending')}
  >
    <div className="h-full rounded-full bg-[rgba(196,80,46,.85)]" />
  </div>
)
