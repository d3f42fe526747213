import { useEffect, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { PulsingDots } from './PulsingDots.tsx'

const PAUSE_MS = 600

interface TypingTrailProps {
  /** Another value with every new word. */
  words: unknown
}

/**
 * Behind the last word. It takes no room: the lines above and below stay where they are when it goes. It moves with
 * the words, and by itself only when they pause: each moving dot would be a layer to place anew with every character.
 */
export function TypingTrail({ words }: TypingTrailProps) {
  const [pausedAt, setPausedAt] = useState<unknown>(null)
  useEffect(() => clock.after(PAUSE_MS, () => setPausedAt(words)), [words])
  return (
    <span
      className="absolute inline-flex h-[1.7em] items-center pl-6"
      {...testIdProps('chat.typing-indicator')}
    >
      <PulsingDots still={pausedAt !== words} />
    </span>
  )
}

/** Beside a text that is too short to leave the trail any room in the bubble; a longer one takes the place. */
export const TypingRoom = ({ isOpen }: { isOpen: boolean }) => (
  <span className={classNames('shrink-9999 transition-[width] duration-200', isOpen ? 'w-[27px]' : 'w-0')} />
)
