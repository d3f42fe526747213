import { type ReportType, rowsByType } from '@/shared/reports/reportTypes.ts'

/** Words that ask for a ritual; the first match counts. */
const WISHES: Readonly<Record<ReportType, RegExp>> = {
  liuyao: /[起打占]一?个?卦/,
  bazi: /排.{0,3}(八字|生辰|命盘)/,
  hepan: /合.{0,2}盘/,
  ceming: /[测解].{0,3}名/,
  zeshi: /[挑选].{0,3}日子/,
  guanxiang: /看.{0,3}[面手]相/,
}

/** People without a name: the form asks for it. */
const SOMEBODY = ['朋友', '同事', '别人', '一个人', '家人']

export interface RitualWish {
  reportType: ReportType
  /** Whom it is about, if not the user; empty for somebody unnamed. */
  person?: string
}

export function ritualWish(text: string): RitualWish | null {
  const reportType = rowsByType(WISHES).find(([, words]) => words.test(text))?.[0]
  if (!reportType) return null
  const person = /[给帮替为](?!我)(.{1,6}?)[排起打占测解挑选看]/.exec(text)?.[1]
  if (!person) return { reportType }
  return { reportType, person: SOMEBODY.includes(person) ? '' : person }
}
