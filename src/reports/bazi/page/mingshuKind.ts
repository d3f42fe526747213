/*
 * Tells the shared report frame how to handle skill.bazi artifacts: the parser that reads them,
 * the texts for loading and failure, and the cover and PDF used for sharing.
 */
import type { ReportKind } from '@/reports/frame/ReportKind.ts'
import type { MingshuReportData } from '../data/MingshuReportData.ts'
import { toMingshuReportData } from '../data/parseMingshuReport.ts'
import { mingshuCoverModel } from './mingshuCoverModel.ts'

export const mingshuKind: ReportKind<MingshuReportData> = {
  skillId: 'skill.bazi',
  loadingText: '生辰报告展开中…',
  failureText: '生辰报告加载失败,请稍后再试。',
  read: toMingshuReportData,
  sharing: {
    canvasId: 'report-cover-mingshu-cv',
    // The name comes from the sharing context, not from the report data.
    coverModel: (data, { name }) => mingshuCoverModel(data, name),
    hasPdf: true,
  },
}
