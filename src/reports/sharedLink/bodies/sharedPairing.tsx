import { HepanReport } from '@/reports/hepan/HepanReport.tsx'
import { parseHepanReport } from '@/reports/hepan/HepanReportData.ts'
import type { DrawBody } from './DrawBody.ts'

const drawPairing: DrawBody = ({ body }) => {
  const report = parseHepanReport(body)
  return report && <HepanReport report={report} />
}

export default drawPairing
