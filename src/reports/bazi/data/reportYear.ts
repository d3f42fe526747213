import type { BirthChart, LuckPeriod } from './MingshuReportData.ts'

/** The year that the report calls "now"; unknown when its time doesn't begin with one. */
export function reportYear(generatedAt: string): number | undefined {
  const year = /^\d{4}/.exec(generatedAt)?.[0]
  return year === undefined ? undefined : Number(year)
}

const PERIOD_YEARS = 10

export const isCurrentLuckPeriod = (startYear: number, year?: number): boolean =>
  year !== undefined && startYear <= year && year < startYear + PERIOD_YEARS

export const currentLuckPeriod = ({ daYun }: BirthChart, year?: number): LuckPeriod | undefined =>
  daYun.find(({ startYear }) => isCurrentLuckPeriod(startYear, year))
