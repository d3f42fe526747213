import { memo } from 'react'

const DELAYS_MS = [0, 200, 400]

/** Someone is at it. */
export const PulsingDots = memo(() => (
  <span className="inline-flex items-center gap-4">
    {DELAYS_MS.map(delay => (
      <span
        key={delay}
        className="size-5 animate-ink-pulse rounded-full bg-ink-faint"
        style={{ animationDelay: `${delay}ms` }}
      />
    ))}
  </span>
))
