import { GuashuReport } from '@/reports/liuyao/GuashuReport.tsx'
import { readGuashuReport } from '@/reports/liuyao/GuashuReportData.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { DrawBody } from './DrawBody.ts'

/** The cast stands in the chart, the reading in the body, or both in one of them. */
const drawHexagram: DrawBody = ({ chart, body, generatedAt }) => {
  const fields = { generatedAt, ...asPlainObject(chart), ...asPlainObject(body) }
  const data = readGuashuReport(fields, fields, fields.generatedAt)
  return data && data.jieGua.length > 0 && <GuashuReport data={data} />
}

export default drawHexagram
