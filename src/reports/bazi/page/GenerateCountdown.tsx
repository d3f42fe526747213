/*
 * Shows a rough countdown from 120 seconds, and a closing phrase once it has run out.
 */
import { useEffect, useState } from 'react'
import { clock } from '@/shared/clock.ts'

const GENERATE_COUNTDOWN_SECONDS = 120

/** An estimate: the server takes as long as it takes. */
export function GenerateCountdown() {
  const [startedAtMs] = useState(clock.now)
  const [nowMs, setNowMs] = useState(startedAtMs)
  useEffect(() => clock.every(1000, () => setNowMs(clock.now())), [])

  // Worked out from the clock instead of counted down by ticks, so late or skipped ticks don't
  // make it drift.
  const left = GENERATE_COUNTDOWN_SECONDS - Math.round((nowMs - startedAtMs) / 1000)
  return (
    <p className="-mt-8 font-ui text-12 text-ink-faint tabular-nums">
      {left > 0 ? `预计还需约 ${left} 秒` : '马上就好…'}
    </p>
  )
}
