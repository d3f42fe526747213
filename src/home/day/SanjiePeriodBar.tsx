/*
 * Offers the three periods as buttons and, once a label is given, shows the dates it covers beside
 * them. The chosen period belongs to the parent: a tap only reports the key, and the pressed look
 * follows when the prop comes back. Several date lines take turns in one line's height, moved by
 * an animation whose keyframes and duration are both worked out from their number.
 */
import { useEffect, useRef } from 'react'
import type { SanjiePeriod } from '@/api/home/homeEndpoints.ts'
import type { SanjiePeriodLabel } from '@/api/home/parseHomeSanjie.ts'
import { prefersStillness } from '@/pagestack/prefersStillness.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { rollKeyframes, rollMs } from './rollKeyframes.ts'

const SANJIE_PERIODS = [
  { key: 'day', label: '今日' },
  { key: 'month', label: '本月' },
  { key: 'year', label: '今年' },
] as const

interface SanjiePeriodBarProps {
  period: SanjiePeriod
  onPeriodChange: (period: SanjiePeriod) => void
  /**
   * Missing while the reading is still being made; then the buttons stand alone.
   */
  label?: SanjiePeriodLabel | undefined
}

export const SanjiePeriodBar = ({ period, onPeriodChange, label }: SanjiePeriodBarProps) => (
  <div
    className="flex items-center justify-between gap-8 border-hair-ink-06 border-b p-8 pr-14"
    {...testIdProps('home.sanjie.periods')}
  >
    <div className="flex shrink-0 rounded-full bg-ink-warm-06 p-2">
      {SANJIE_PERIODS.map(({ key, label: text }) => (
        <button
          key={key}
          type="button"
          aria-pressed={key === period}
          className={classNames(
            'tap-area relative rounded-full px-12 text-12.5 leading-[calc(24*var(--spacing))]',
            key === period ? 'bg-glass-card font-semibold text-ink shadow-tile' : 'text-ink-warm-50',
          )}
          onClick={() => onPeriodChange(key)}
          {...testIdProps(`home.sanjie.period.${key}`)}
        >
          {text}
        </button>
      ))}
    </div>
    {label && (
      <div
        className="flex min-w-0 gap-4 whitespace-nowrap text-11.5 text-ink-warm-50 leading-[calc(18*var(--spacing))]"
        {...testIdProps('home.sanjie.period-sub')}
      >
        <span>{label.ganZhi} ·</span>
        <RollingLines key={label.rangeSegments.join()} lines={label.rangeSegments} />
      </div>
    )}
  </div>
)

/** One line after the other, where there are several. */
function RollingLines({ lines }: { lines: readonly string[] }) {
  // The inner column moves, while the box around it stays and cuts off all but one line.
  const column = useRef<HTMLDivElement>(null)
  const count = lines.length

  // The number of lines is enough as a dependency: other segments change the key given to this
  // component, which mounts it anew and starts at the first line.
  useEffect(() => {
    // A single line has nothing to roll to. Whoever prefers stillness keeps seeing the first line.
    if (count < 2 || prefersStillness()) return
    // Two lines take 2 × 2160 + 1680 = 6000 ms a round.
    const roll = column.current?.animate(rollKeyframes(count), {
      duration: rollMs(count),
      iterations: Infinity,
    })
    // The animation has no end of its own, so it must be cancelled on unmount and before a new one
    // starts.
    return () => roll?.cancel()
  }, [count])

  // The repeated first line is part of the keyframes' sum: two lines make three rows, so a step is
  // a third of the column. At the restart the column jumps from the last row to the first, which
  // look the same.
  return (
    <div className="h-18 overflow-hidden text-right">
      <div ref={column}>
        {[...lines, ...(count > 1 ? lines.slice(0, 1) : [])].map((line, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the first line stands at the end again
          <div key={index}>{line}</div>
        ))}
      </div>
    </div>
  )
}
