import { parseMingshuReport } from '@/reports/bazi/data/parseMingshuReport.ts'
import { MingshuLiteReport } from '@/reports/bazi/lite/MingshuLiteReport.tsx'
import { MingshuProReport } from '@/reports/bazi/pro/MingshuProReport.tsx'
import type { DrawBody } from './DrawBody.ts'

/** The report stands whole in the body or the chart, or is made of both. */
const drawBirthChart: DrawBody = ({ chart, body, generatedAt }, view) => {
  const report = [body, chart, { richChart: chart, report: body, generatedAt }]
    .map(readMingshuReport)
    .find(candidate => candidate !== null)
  if (!report) return null
  return view === 'lite' ? (
    <MingshuLiteReport report={report} headerTitle="生辰报告" headerBadge="精简版" />
  ) : (
    <MingshuProReport report={report} />
  )
}

function readMingshuReport(value: unknown) {
  try {
    return parseMingshuReport(value)
  } catch {
    return null
  }
}

export default drawBirthChart
