import type { GuanxiangNarrativeReport, NarrativeSection } from '../data/GuanxiangReportData.ts'

export const VERDICT_TITLE = '一句话总评'
const PHOTO_TITLE = '照片条件'
const SUMMARY_TITLES = [VERDICT_TITLE, '核心画像', '当前手相总评']

export const isVerdict = ({ title }: NarrativeSection) => title === VERDICT_TITLE
const isAboutPhoto = ({ title }: NarrativeSection) => title === PHOTO_TITLE
const isSummary = ({ title }: NarrativeSection) => SUMMARY_TITLES.includes(title)

/** What the titles say about each section: it describes the photo, sums up, or goes into detail. */
export const groupNarrativeSections = ({ sections }: GuanxiangNarrativeReport) => ({
  meta: sections.filter(isAboutPhoto),
  summary: sections.filter(isSummary),
  detail: sections.filter(section => !isAboutPhoto(section) && !isSummary(section)),
})

/** Where no photo carries the summary, the texts have to say it. */
export function summaryAsSection(report: GuanxiangNarrativeReport): GuanxiangNarrativeReport {
  const { cardSummary, sections } = report
  const isWritten = !cardSummary || sections.some(isVerdict)
  return {
    ...report,
    cardSummary: undefined,
    sections: isWritten ? sections : [{ title: VERDICT_TITLE, text: cardSummary }, ...sections],
  }
}
