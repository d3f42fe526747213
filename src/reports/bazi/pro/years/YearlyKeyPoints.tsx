/*
 * Shows the years that the reading comments on: a sentence on the current luck period, the trend
 * strip and then a card for each year. keyYears joins the notes with the chart's flow years, which
 * supply age and pair for the cards. The strip gets the notes unjoined, so it can show a year that
 * has no card. The year of today selects both the period in the sentence and the highlighted card.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { pairElementKey } from '@/shared/charts/chartSymbols.ts'
import { classNames } from '@/ui/classNames.ts'
import type { BirthChart, MingshuReportBody } from '../../data/MingshuReportData.ts'
import { currentLuckPeriod } from '../../data/reportYear.ts'
import { elementInk } from '../elementInk.ts'
import { type KeyYear, keyYears } from './keyYears.ts'
import { TonePill } from './TonePill.tsx'
import { YearlyTrendStrip } from './YearlyTrendStrip.tsx'
import { YEAR_TONE_PALETTE } from './yearTones.ts'

interface YearlyKeyPointsProps {
  chart: BirthChart
  report: MingshuReportBody
  /**
   * Left undefined, it equals no year, so no card is highlighted.
   */
  todayYear?: number
}

/** The years to look out for. */
export function YearlyKeyPoints({ chart, report, todayYear }: YearlyKeyPointsProps) {
  const years = keyYears(chart.daYun, report.liuNianNotes)
  // Notes that all lie outside the luck periods leave nothing at all, not even the trend strip.
  if (years.length === 0) return null
  // May be missing, in which case the sentence is dropped and the rest stays.
  const period = currentLuckPeriod(chart, todayYear)
  return (
    <>
      {period && (
        <p className="tv-prose text-left text-16 leading-[1.85]">
          你现行大运{' '}
          <strong className="text-cinnabar">{`${period.ganZhi}（${period.startAge}–${period.endAge}岁）`}</strong>
          ,正是当前这十年——务必看清。
        </p>
      )}
      <YearlyTrendStrip notes={report.liuNianNotes} />
      <div className="flex flex-col gap-10">
        {years.map((year, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a year may come twice
          <YearCard key={index} {...year} isCurrent={year.year === todayYear} />
        ))}
      </div>
    </>
  )
}

/**
 * The current year's card moves its tags into the corner, joined by spaces, and leaves out the
 * pills so that no tag shows twice; without tags the corner says 今年. Other cards show one pill for
 * each tag, keyed by its text, so the tags of one note need to be distinct.
 */
function YearCard({ year, age, ganZhi, tone, tags, note, isCurrent }: KeyYear & { isCurrent: boolean }) {
  const themed = useThemeColor()
  const style = YEAR_TONE_PALETTE[tone]
  return (
    <div
      className={classNames(
        'flex overflow-hidden rounded-10 border bg-paper-bright',
        isCurrent && 'shadow-[0_4px_14px_rgba(47,41,36,0.1)]',
      )}
      style={{ borderColor: themed(style.border) }}
    >
      <div
        className="flex w-68 shrink-0 select-none flex-col items-center justify-center py-12 leading-[1.4]"
        style={{ background: style.colBg }}
      >
        <span className="font-bold text-18 tabular-nums" style={{ color: themed(style.yearColor) }}>
          {year}
        </span>
        <span className="text-12 text-ink-soft tabular-nums">{age}岁</span>
        <span className="font-kai text-16" style={{ color: elementInk(pairElementKey(ganZhi)) }}>
          {ganZhi}
        </span>
      </div>
      <div className="min-w-0 flex-1 px-14 pt-11 pb-12">
        {isCurrent && (
          <span
            className="-mt-11 -mr-14 float-right ml-10 select-none rounded-bl-10 px-11 py-5 font-ui text-12 leading-[1.3]"
            style={{ background: themed(style.tagBg), color: themed(style.color) }}
          >
            {tags.join(' ') || '今年'}
          </span>
        )}
        <div className="flex min-h-22 select-none flex-wrap items-center gap-6">
          <span className="size-7 rounded-full" style={{ background: themed(style.dot) }} />
          <span className="mr-2 text-13" style={{ color: themed(style.color) }}>
            {style.label}
          </span>
          {!isCurrent && tags.map(tag => <TonePill key={tag} tone={tone} text={tag} />)}
        </div>
        <p className="tv-prose mt-4 text-14 leading-[1.75]">{note}</p>
      </div>
    </div>
  )
}
