import { readGuanxiangNarrative } from '@/reports/guanxiang/data/guanxiangNarrative.ts'
import { GuanxiangReport } from '@/reports/guanxiang/sections/GuanxiangReport.tsx'
import type { DrawBody } from './DrawBody.ts'

const drawFaceOrPalm: DrawBody = ({ skill, shareLabel, ...shared }) => {
  const report = readGuanxiangNarrative({ ...shared, skillName: skill, subjectLabel: shareLabel })
  // The summary stands on the photo, which isn't shared: the texts have to say it.
  return report && <GuanxiangReport report={{ ...report, cardSummary: undefined }} />
}

export default drawFaceOrPalm
