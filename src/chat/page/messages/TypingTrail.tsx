import { testIdProps } from '@/ui/testIdProps.ts'
import { PulsingDots } from './PulsingDots.tsx'

/** Behind the last word. It takes no room: the lines above and below stay where they are when it goes. */
export const TypingTrail = () => (
  <span
    className="absolute inline-flex h-[1.7em] items-center pl-6"
    {...testIdProps('chat.typing-indicator')}
  >
    <PulsingDots />
  </span>
)
