import { useEffect, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import { classNames } from '@/ui/classNames.ts'
import { formatRitualMillis, formatRitualTimestamp } from '../kit/throwing/ritualTime.ts'
import './seedClock.css'

const TICK_MS = 53

/** The time that decides a throw: it runs until the throw begins, and stands still in red from then on. */
export const SeedClock = ({ seed }: { seed: number | null }) => (
  <div
    className={classNames('tv-seed-clock font-body', seed === null ? 'tv-seed-running' : 'tv-seed-frozen')}
  >
    {seed === null ? <RunningTime /> : <TimeText timeMs={seed} />}
  </div>
)

/** Redraws nothing but itself. */
function RunningTime() {
  const [timeMs, setTimeMs] = useState(clock.now)
  useEffect(() => clock.every(TICK_MS, () => setTimeMs(clock.now())), [])
  return <TimeText timeMs={timeMs} />
}

const TimeText = ({ timeMs }: { timeMs: number }) => (
  <>
    <div className="text-13 tracking-[0.08em]">{formatRitualTimestamp(timeMs)}</div>
    <div className="text-22 leading-[1.2] tracking-[0.06em]">· {formatRitualMillis(timeMs)}</div>
  </>
)

/** The digits of the time leave the clock and fall into what is thrown. */
export const FallingDigits = ({ digits }: { digits: string }) => (
  <div className="tv-falling-digits font-body text-20" aria-hidden>
    {Array.from(digits, (digit, index) => (
      <span
        // biome-ignore lint/suspicious/noArrayIndexKey: the place of a digit is its identity
        key={index}
        style={{ '--tv-digit': index - (digits.length - 1) / 2, '--tv-digit-nr': index } as object}
      >
        {digit}
      </span>
    ))}
  </div>
)
