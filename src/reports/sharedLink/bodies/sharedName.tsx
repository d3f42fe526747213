import { CemingReport } from '@/reports/ceming/CemingReport.tsx'
import { parseCemingReportBody } from '@/reports/ceming/parseCemingReport.ts'
import type { DrawBody } from './DrawBody.ts'

const drawName: DrawBody = shared => {
  const data = [shared.body, shared.chart, shared].map(parseCemingReportBody).find(report => report !== null)
  return data && <CemingReport data={data} />
}

export default drawName
