/*
 * Plots the tones of the years as dots on a line, with the years written below. The line is a
 * background image and the dots and labels are positioned elements; they meet because all take
 * their places from the same functions in yearlyTrend.ts, over the same sorted list.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import type { FlowYearNote } from '../../data/MingshuReportData.ts'
import { trendYearLabel } from '../../data/trendYearLabel.ts'
import { proTrendLeft, proTrendTop, yearlyTrendBackground } from './yearlyTrend.ts'
import { YEAR_TONE_PALETTE } from './yearTones.ts'

/** How the years go up and down. */
export function YearlyTrendStrip({ notes }: { notes: readonly FlowYearNote[] }) {
  const themed = useThemeColor()
  // A line needs two points, and proTrendLeft divides by count - 1, which would be zero for a
  // single year.
  if (notes.length < 2) return null
  // Sorts a copy, so the report's own list keeps its order. The line is drawn from point to point
  // in the order given.
  const years = notes.toSorted((one, other) => one.year - other.year)
  // Two years stand at 8% and 92%, three at 8%, 50% and 92%.
  const left = (index: number) => `${proTrendLeft(index, years.length)}%`
  return (
    <div className="select-none">
      <div
        className="relative h-88 rounded-8 border border-hair-soft bg-white"
        style={{ background: `${yearlyTrendBackground(years, themed)} 0 0 / 100% 100% no-repeat #fff` }}
      >
        <span className="absolute inset-x-10 top-[46%] border-hair border-t border-dashed" />
        {years.map(({ tone }, index) => (
          <span
            // biome-ignore lint/suspicious/noArrayIndexKey: a year may come twice
            key={index}
            className="-translate-1/2 absolute size-10 rounded-full border-2 border-white"
            style={{
              left: left(index),
              top: `${proTrendTop(tone)}%`,
              background: themed(YEAR_TONE_PALETTE[tone].dot),
            }}
          />
        ))}
      </div>
      <div className="relative mt-6 h-14 text-11 text-ink-faint leading-none tabular-nums">
        {years.map(({ year }, index) => (
          <span
            // biome-ignore lint/suspicious/noArrayIndexKey: a year may come twice
            key={index}
            className="-translate-x-1/2 absolute"
            style={{ left: left(index) }}
          >
            {trendYearLabel(year, years.length)}
          </span>
        ))}
      </div>
    </div>
  )
}
