import { quietApiClient } from '@/api/apiClient.ts'
import type { MingshuReportAnswer, MingshuReportRequest } from '@/api/reportEndpoints.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { registerPersonalData } from '@/state/logout.ts'

type WrittenReport = Pick<MingshuReportAnswer, 'artifactId'> & Partial<MingshuReportAnswer>

/** By what was asked for, from the moment it is asked for until a page has opened it. */
const reports = new Map<string, Promise<WrittenReport>>()
/** The connection broke, or the server took too long to answer: it may have written the report all the same. */
const uncertain = new Set<string>()
registerPersonalData(() => {
  reports.clear()
  uncertain.clear()
})

/** Lets the server write a report, once, however many pages and effects ask while it is at work. */
export function writeReport(request: MingshuReportRequest): Promise<WrittenReport> {
  const key = keyOf(request)
  const underWay = reports.get(key)
  if (underWay) return underWay
  const report = findOrWrite(request)
  reports.set(key, report)
  report.catch(error => {
    if (reports.get(key) !== report) return
    reports.delete(key)
    if (mayHaveBeenWritten(error)) uncertain.add(key)
  })
  return report
}

/** A page shows it: whoever asks next wants another. */
export const forgetWrittenReport = (request: MingshuReportRequest) => reports.delete(keyOf(request))

const keyOf = ({ subjectId, intent = '' }: MingshuReportRequest) => `${subjectId} ${intent}`

async function findOrWrite(request: MingshuReportRequest): Promise<WrittenReport> {
  if (uncertain.has(keyOf(request))) {
    const { items } = await quietApiClient.listSubjectArtifacts(request.subjectId)
    uncertain.delete(keyOf(request))
    const written = items.find(({ skillName, status }) => skillName === 'skill.bazi' && status === 'active')
    if (written) return { artifactId: written.artifactId }
  }
  return quietApiClient.generateMingshuReport(request)
}

const mayHaveBeenWritten = (error: unknown) =>
  error instanceof HttpError && (error.status === undefined || error.status >= 502)
