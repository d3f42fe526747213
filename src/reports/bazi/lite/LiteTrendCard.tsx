/*
 * Shows the luck period that holds todayYear and, below it, a picture of the yearly notes with
 * markers laid over it. The two halves don't depend on each other: either is left out when it has
 * nothing to show, and the card goes only when both are.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import type { BirthChart, LuckPeriod, MingshuReportBody } from '../data/MingshuReportData.ts'
import { currentLuckPeriod } from '../data/reportYear.ts'
import { LiteTrendMarkers } from './charts/LiteTrendMarkers.tsx'
import { trendChartDataUri } from './charts/trendChart.ts'
import { LiteCard } from './LiteCard.tsx'

interface LiteTrendCardProps {
  chart: BirthChart
  llm: MingshuReportBody
  todayYear?: number
}

export function LiteTrendCard({ chart, llm, todayYear }: LiteTrendCardProps) {
  const themed = useThemeColor()
  // Without a todayYear no period matches, and the picture may still stand alone.
  const period = currentLuckPeriod(chart, todayYear)
  // toSorted makes a copy, so the report's own list keeps its order. Picture and markers are both
  // given this sorted list, which keeps their points in the same order.
  const years = llm.liuNianNotes.toSorted((one, other) => one.year - other.year)
  const picture = trendChartDataUri(years, themed)
  if (!period && !picture) return null
  return (
    <LiteCard title="流年趋势图">
      {period && (
        <CurrentPeriod
          period={period}
          note={llm.daYunNotes.find(({ ganZhi }) => ganZhi === period.ganZhi)?.note}
        />
      )}
      {picture && (
        <div className="relative mt-18 mb-8 h-106 select-none">
          <img
            className={noMenuImageClass('absolute inset-0 size-full')}
            src={picture}
            alt=""
            draggable={false}
          />
          <LiteTrendMarkers pts={years} todayYear={todayYear} />
        </div>
      )}
    </LiteCard>
  )
}

/**
 * The note is optional; when it is missing or empty, heading and age range stand without a
 * paragraph.
 */
const CurrentPeriod = ({ period, note }: { period: LuckPeriod; note?: string }) => (
  <div className="relative rounded-12 bg-report-accent/7 px-14 pt-14 pb-14">
    <span className="absolute top-0 right-0 select-none rounded-tr-12 rounded-bl-12 bg-report-accent/14 px-10 py-4 font-body text-11 text-report-accent tabular-nums">
      {`${period.startAge}–${period.endAge}岁(虚岁) · 现行此运`}
    </span>
    <h3 className="select-none font-bold font-kai text-20 text-report-accent leading-tight">
      {period.ganZhi}大运
    </h3>
    {note && <p className="tv-prose mt-10 font-body text-14 text-ink leading-[1.8]">{note}</p>}
  </div>
)
