/*
 * Draws three dots that pulse in turn, 200 ms apart; `still` takes only the movement away.
 */
import { memo } from 'react'
import { classNames } from '@/ui/classNames.ts'

/**
 * Also the keys of the dots, so no delay may come twice.
 */
const DELAYS_MS = [0, 200, 400]

/** Someone is at it. */
export const PulsingDots = memo(({ still = false }: { still?: boolean }) => (
  <span className="inline-flex items-center gap-4">
    {DELAYS_MS.map(delay => (
      <span
        key={delay}
        className={classNames('size-5 rounded-full bg-ink-faint', !still && 'animate-ink-pulse')}
        style={{ animationDelay: `${delay}ms` }}
      />
    ))}
  </span>
))
