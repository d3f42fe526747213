import type { FlowYear, FlowYearNote, LuckPeriod } from '../../data/MingshuReportData.ts'

export type KeyYear = FlowYearNote & FlowYear

/** The years that the reading speaks of, in order, as far as the chart's luck periods hold them. */
export function keyYears(daYun: readonly LuckPeriod[], notes: readonly FlowYearNote[]): KeyYear[] {
  const flowYears = new Map(daYun.flatMap(({ liuNian }) => liuNian).map(entry => [entry.year, entry]))
  return notes
    .toSorted((one, other) => one.year - other.year)
    .flatMap(note => {
      const flowYear = flowYears.get(note.year)
      return flowYear ? { ...note, ...flowYear } : []
    })
}
