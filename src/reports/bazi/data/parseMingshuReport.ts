import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { optionalText, textOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { MingshuReportData } from './MingshuReportData.ts'
import { parseBirthChart } from './parseBirthChart.ts'
import { parseMingshuBody } from './parseMingshuBody.ts'

const INCOMPLETE = '该档案不是生辰报告或数据不完整,无法展开。'

/**
 * Every report comes through here, whoever sent it, so that views can rely on its lists and texts.
 * What has no four pillars or no reading is no birth-chart report: it throws, with a text for the reader.
 */
export function parseMingshuReport(value: unknown): MingshuReportData {
  const fields = asPlainObject(value)
  const richChart = parseBirthChart(fields?.richChart)
  const report = parseMingshuBody(fields?.report)
  if (!fields || !richChart || !report) throw new Error(INCOMPLETE)
  return {
    richChart,
    report,
    safety: fields.safety,
    source: { engineVersion: textOf(asPlainObject(fields.source)?.engineVersion) },
    generatedAt: textOf(fields.generatedAt),
    artifactId: optionalText(fields.artifactId) || undefined,
    reportId: optionalText(fields.reportId) || undefined,
    subjectLabel: optionalText(fields.subjectLabel) || undefined,
  }
}

export function toMingshuReportData(artifact: ReportArtifact): MingshuReportData {
  const { recomputed, body, safety, engineVersion, ...frame } = artifact
  if (!safety) throw new Error(INCOMPLETE)
  return parseMingshuReport({
    ...frame,
    richChart: recomputed,
    report: asPlainObject(body)?.body,
    safety,
    source: { engineVersion },
  })
}
