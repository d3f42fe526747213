import { readGuanxiangNarrative } from '@/reports/guanxiang/data/guanxiangNarrative.ts'
import { GuanxiangReport } from '@/reports/guanxiang/sections/GuanxiangReport.tsx'
import type { DrawBody } from './DrawBody.ts'

const drawFaceOrPalm: DrawBody = ({ skill, shareLabel, ...shared }) => {
  const report = readGuanxiangNarrative({ ...shared, skillName: skill, subjectLabel: shareLabel })
  return report && <GuanxiangReport report={report} />
}

export default drawFaceOrPalm
