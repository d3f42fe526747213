/*
 * Turns a report into the few texts of its cover. Name and pattern are capped in length, and a
 * part that comes out empty has no key in the result, so a cover needn't test for empty strings.
 */
import type { ReportCoverModel } from '@/reports/frame/ReportKind.ts'
import { capCoverText } from '@/reports/kit/capCoverText.ts'
import { GENDER_CHART_NAMES } from '@/shared/birth/birthText.ts'
import { stemElementStyle } from '@/shared/charts/chartSymbols.ts'
import type { Gender } from '@/shared/Subject.ts'
import type { MingshuReportData } from '../data/MingshuReportData.ts'
import { strengthLabel } from '../data/strengthLabel.ts'

export interface MingshuCoverModel extends ReportCoverModel {
  kind: 'mingshu'
  name?: string
  /** As in 丙火 · 身强. */
  dayMaster?: string
  pattern?: string
}

const genderCoverSuffix = (gender?: Gender) => (gender ? ` · ${GENDER_CHART_NAMES[gender]}` : '')

export function mingshuCoverModel(data: MingshuReportData, fallbackName = ''): MingshuCoverModel {
  const { richChart: chart, report, subjectLabel } = data
  // Only a missing label gives way to the fallback; an empty one stays and leaves the cover
  // without a name.
  const name = (subjectLabel ?? fallbackName).trim()
  const stem = chart.day.gan
  // An empty strength is dropped before joining, which leaves 丙火 without a trailing dot.
  const dayMaster = [stem + stemElementStyle(stem).wxChar, strengthLabel(chart)].filter(Boolean).join(' · ')
  const pattern = capCoverText(report.pattern.name, 10)
  // The day master depends on the stem, so a strength alone isn't shown; likewise the gender
  // appears only behind a name.
  return {
    kind: 'mingshu',
    title: '栖岩生辰报告',
    ...(name && { name: capCoverText(name + genderCoverSuffix(chart.gender), 16) }),
    ...(stem && { dayMaster }),
    ...(pattern && { pattern }),
  }
}
