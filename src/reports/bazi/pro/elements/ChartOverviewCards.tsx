/*
 * Sums the chart up in a wrapping grid of cards: the day stem with its element, the strength, the
 * pattern and the useful elements. The values come partly from the chart and partly from the
 * report's own wording.
 */
import type { ReactNode } from 'react'
import { pairElementKey, stemElementStyle } from '@/shared/charts/chartSymbols.ts'
import type { BirthChart, MingshuReportBody } from '../../data/MingshuReportData.ts'
import { usefulElements } from '../../data/usefulElements.ts'
import { elementInk } from '../elementInk.ts'

interface ChartOverviewCardsProps {
  chart: BirthChart
  report: MingshuReportBody
}

/** The chart in four words. */
export function ChartOverviewCards({ chart, report }: ChartOverviewCardsProps) {
  const { gan } = chart.day
  // The chart's tier counts only if its resolution is 'engine'. Otherwise this is falsy and the
  // card falls back to the report's verdict, then to 旺衰存疑.
  const settledStrength = chart.wangShuai?.resolution === 'engine' && chart.wangShuai.tierZh
  // A blank name drops the card, and the remaining three reflow, since cards grow from a minimum
  // width of 44%.
  const pattern = report.pattern.name.trim()
  const useful = usefulElements(report.yongJi.yongShen)
  return (
    <dl className="flex select-none flex-wrap gap-10">
      <OverviewCard label="日 元">
        <span style={{ color: elementInk(pairElementKey(gan)) }}>{gan + stemElementStyle(gan).wxChar}</span>
      </OverviewCard>
      <OverviewCard label="旺 衰">{settledStrength || report.wangShuai.verdict || '旺衰存疑'}</OverviewCard>
      {pattern && <OverviewCard label="格 局">{pattern}</OverviewCard>}
      <OverviewCard label="喜 用">
        {useful.length === 0 && '—'}
        {useful.map(({ char, key }) => (
          <span key={char} className="mx-3" style={{ color: elementInk(key) }}>
            {char}
          </span>
        ))}
      </OverviewCard>
    </dl>
  )
}

const OverviewCard = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="min-w-[44%] flex-1 rounded-8 border border-hair-soft bg-paper-bright px-10 pt-12 pb-14 text-center">
    <dt className="text-12 text-ink-faint">{label}</dt>
    <dd className="mt-6 text-20 leading-[1.3]">{children}</dd>
  </div>
)
