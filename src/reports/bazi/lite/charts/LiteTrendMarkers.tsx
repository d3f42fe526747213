/*
 * Draws the year dots, the three tone letters and the year labels as HTML over the trend line.
 * Positions come from the helpers that also place the line, as percentages of the box, so dots
 * stay on it at any size. Everything is absolutely placed: the parent has to be positioned and
 * have the same bounds as the chart, and the labels hang at its lower edge.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { classNames } from '@/ui/classNames.ts'
import type { FlowYearNote, YearTone } from '../../data/MingshuReportData.ts'
import { trendYearLabel } from '../../data/trendYearLabel.ts'
import { trendPointLeftPercent, trendToneTopPercent } from './trendChart.ts'

/**
 * For dots and marked year labels; the tone letters use the lighter colours of TREND_TIERS.
 */
const TREND_TONE_COLORS: Record<YearTone, string> = { good: '#3f7a4e', neutral: '#b6a583', bad: '#b4543f' }
/**
 * Also serves as a mark: a label is bold when its colour differs from this exact value. That is
 * why yearColor returns it without the theme's remap, which could otherwise turn plain years bold.
 */
const PLAIN_YEAR_COLOR = '#b1a396'
const HALO = '0 0 0 4px rgba(180, 84, 63, 0.12)'

const TREND_TIERS: readonly { tone: YearTone; label: string; color: string }[] = [
  { tone: 'good', label: '吉', color: '#5a9e6e' },
  { tone: 'neutral', label: '平', color: '#c3b393' },
  { tone: 'bad', label: '凶', color: '#cd8878' },
]

interface LiteTrendMarkersProps {
  /** In the order drawn. */
  pts: readonly FlowYearNote[]
  /**
   * Undefined equals no year, so there is then no large dot, halo or red label.
   */
  todayYear?: number
}

/** Lies over the stretched chart: dots and letters would be stretched with it. */
export function LiteTrendMarkers({ pts, todayYear }: LiteTrendMarkersProps) {
  const themed = useThemeColor()

  // The current year is tested first and is red even when its tone is good. Of the others, good
  // years are green, while neutral and bad ones both stay plain; their dots still carry the colour
  // of the tone.
  const yearColor = ({ year, tone }: FlowYearNote) => {
    if (year === todayYear) return themed(TREND_TONE_COLORS.bad)
    return tone === 'good' ? themed(TREND_TONE_COLORS.good) : PLAIN_YEAR_COLOR
  }

  return (
    <>
      <div className="absolute inset-0">
        {TREND_TIERS.map(({ tone, label, color }) => (
          <span
            key={tone}
            className="absolute left-0 -translate-y-1/2 font-semibold font-ui text-[9.5px] leading-none"
            style={{ top: `${trendToneTopPercent(tone)}%`, color: themed(color) }}
          >
            {label}
          </span>
        ))}
        {pts.map(({ year, tone }, index) => {
          const isToday = year === todayYear
          return (
            <span
              // biome-ignore lint/suspicious/noArrayIndexKey: a year may come twice
              key={index}
              className={classNames(
                '-translate-x-1/2 -translate-y-1/2 absolute rounded-full',
                isToday ? 'size-12' : 'size-8',
              )}
              style={{
                left: `${trendPointLeftPercent(index, pts.length)}%`,
                top: `${trendToneTopPercent(tone)}%`,
                background: themed(TREND_TONE_COLORS[tone]),
                boxShadow: isToday ? HALO : undefined,
              }}
            />
          )
        })}
      </div>
      <div className="absolute inset-x-0 top-full -mt-6 h-14">
        {pts.map((entry, index) => {
          // The count matters because crowded labels are shortened: among eleven years 2026
          // becomes 26, and the part before the line break is then empty.
          const label = trendYearLabel(entry.year, pts.length)
          // A label is as wide as the step between two dots, so neighbours don't overlap: with
          // three years that is 184 - 40 = 144 of 343 units, about 42%. This needs at least two
          // years, as a single one has no step and would get a width of 0.
          return (
            <span
              // biome-ignore lint/suspicious/noArrayIndexKey: a year may come twice
              key={index}
              className={classNames(
                '-translate-x-1/2 absolute flex h-14 items-end justify-center overflow-hidden pb-2 text-center font-ui text-10 tabular-nums leading-none tracking-[-0.03em]',
                yearColor(entry) !== PLAIN_YEAR_COLOR && 'font-bold',
              )}
              style={{
                left: `${trendPointLeftPercent(index, pts.length)}%`,
                width: `${trendPointLeftPercent(1, pts.length) - trendPointLeftPercent(0, pts.length)}%`,
                color: yearColor(entry),
              }}
            >
              {/* Where larger text leaves no room for four digits, only the line with the last two is seen. */}
              <span>
                {label.slice(0, -2)}
                <wbr />
                {label.slice(-2)}
              </span>
            </span>
          )
        })}
      </div>
    </>
  )
}
