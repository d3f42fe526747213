import { newClientId } from '@/shared/clientId.ts'
import type { BaziChart } from '../almanac/baziChart.ts'
import type { nameSummary } from '../readings/nameReport.ts'

/** What a cast hands to the chat before its report is written: it becomes a card of its own. */
export interface CastResult {
  tool: string
  result: unknown
}

export const newCastId = () => `cast-${newClientId()}`

type ChartPillars = Pick<BaziChart, 'year' | 'month' | 'day' | 'time' | 'dayMaster'>

export const chartCast = ({ year, month, day, time, dayMaster }: ChartPillars): CastResult => ({
  tool: 'bazi.chart',
  result: { artifact: { artifactId: newCastId(), chart: { year, month, day, time, dayMaster } } },
})

export const hexagramCast = (artifact: unknown): CastResult => ({
  tool: 'liuyao.cast',
  result: { ritualDone: true, artifact },
})

export const nameCast = (summary: ReturnType<typeof nameSummary>, artifactId: string): CastResult => ({
  tool: 'ceming.cast',
  result: { skillId: 'skill.ceming', ritualDone: true, artifactId, summary },
})
