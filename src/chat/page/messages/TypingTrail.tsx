import { classNames } from '@/ui/classNames.ts'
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

/** Beside a text that is too short to leave the trail any room in the bubble; a longer one takes the place. */
export const TypingRoom = ({ isOpen }: { isOpen: boolean }) => (
  <span className={classNames('shrink-9999 transition-[width] duration-200', isOpen ? 'w-[27px]' : 'w-0')} />
)
