/*
 * Shows the chart's luck periods as table rows in the order of the chart, each with its age range,
 * its pair and the reading's remark on it. Periods come from the chart and remarks from the
 * report; the two meet through the pair's text. The year of today picks the row that is
 * highlighted.
 */
import { pairElementKey } from '@/shared/charts/chartSymbols.ts'
import { classNames } from '@/ui/classNames.ts'
import type { BirthChart, MingshuReportBody } from '../../data/MingshuReportData.ts'
import { isCurrentLuckPeriod } from '../../data/reportYear.ts'
import { elementInk } from '../elementInk.ts'

interface LuckPeriodTableProps {
  chart: BirthChart
  report: MingshuReportBody
  /**
   * Without it no row is marked as current.
   */
  todayYear?: number
}

/** A life in steps of ten years. */
export function LuckPeriodTable({ chart, report, todayYear }: LuckPeriodTableProps) {
  // The sentence takes the place of the whole table, heading included, and names the missing
  // gender as the cause.
  if (chart.daYun.length === 0) {
    return <p className="text-14 text-ink-faint">本盘未提供性别,大运/流年从略。</p>
  }
  // Keyed by the pair, so the last of two notes on one pair wins, and a period without a note gets
  // a cell without a remark.
  const notes = new Map(report.daYunNotes.map(({ ganZhi, note }) => [ganZhi, note]))
  return (
    <table className="w-full border-hair border-y text-14 leading-[1.75]">
      <thead className="select-none text-12 text-ink-faint">
        <tr>
          <th scope="col" className="w-72 py-9 font-normal">
            年龄(虚岁)
          </th>
          <th scope="col" className="w-46 font-normal">
            大运
          </th>
          <th scope="col" className="pl-10 text-left font-normal">
            栖岩断
          </th>
        </tr>
      </thead>
      <tbody>
        {chart.daYun.map(({ ganZhi, startYear, startAge, endAge }) => {
          // Decides the row's tint, the pair's colour and the closing mark together. The current
          // row gets no inline element colour, because an inline style would override the cinnabar
          // class.
          const isCurrent = isCurrentLuckPeriod(startYear, todayYear)
          return (
            <tr
              key={startYear}
              className={classNames('border-hair-soft border-t align-baseline', isCurrent && 'bg-cinnabar/6')}
            >
              <td className="select-none py-10 pr-17 text-right text-ink-soft tabular-nums">{`${startAge}–${endAge}`}</td>
              <td
                className={classNames(
                  'select-none py-10 text-center font-kai text-16',
                  isCurrent && 'text-cinnabar',
                )}
                style={isCurrent ? undefined : { color: elementInk(pairElementKey(ganZhi)) }}
              >
                {ganZhi}
              </td>
              <td className="tv-prose py-10 pr-10 pl-10 text-left">
                {notes.get(ganZhi)}
                {isCurrent && (
                  <>
                    {'\u3000'}
                    <strong className="whitespace-nowrap text-cinnabar">· 现行此运</strong>
                  </>
                )}
              </td>
            </tr>
          )
        })}
      </tbody>
    </table>
  )
}
