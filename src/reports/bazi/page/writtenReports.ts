import { quietApiClient } from '@/api/apiClient.ts'
import type { MingshuReportAnswer, MingshuReportRequest } from '@/api/reportEndpoints.ts'
import { clock } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { registerPersonalData } from '@/state/logout.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { keepWritingMark, readWritingMark, removeWritingMark } from './writingMark.ts'

type WrittenReport = Partial<MingshuReportAnswer>

const USUAL_WRITING_MS = 120_000
const LOOK_EVERY_MS = 4000
/** How far the clocks of this device and the server may differ. */
const CLOCK_DIFFERENCE_MS = 3_600_000

/** By what was asked for, from the moment it is asked for until a page has opened it. */
const reports = new Map<string, Promise<WrittenReport>>()
/** Whose answers got lost before the user's eyes. The server may have written them all the same. */
const lost = new Set<string>()
/** Who asks: replaced when somebody else may sign in. */
let person = {}
registerPersonalData(() => {
  person = {}
  reports.clear()
  lost.clear()
  void removeWritingMark()
})

/** Lets the server write a report, once, however many pages, effects and reloads ask while it is at work. */
export function writeReport(request: MingshuReportRequest): Promise<WrittenReport> {
  const key = keyOf(request)
  const underWay = reports.get(key)
  if (underWay) return underWay
  const report = findOrWrite(key, request)
  reports.set(key, report)
  report.catch(() => reports.get(key) === report && reports.delete(key))
  return report
}

/** A page shows it: whoever asks next wants another. */
export function forgetWrittenReport(request: MingshuReportRequest) {
  reports.delete(keyOf(request))
  void removeWritingMark()
}

const keyOf = ({ subjectId, intent = '' }: MingshuReportRequest) => `${subjectId} ${intent}`

async function findOrWrite(key: string, request: MingshuReportRequest): Promise<WrittenReport> {
  const asker = person
  const earlier = await readWritingMark(key)
  // Whoever tries again shouldn't have to wait for a report that perhaps nobody writes.
  const busyUntilMs = earlier && !lost.has(key) ? earlier.startedAtMs + USUAL_WRITING_MS : 0
  const found = earlier && (await findWritten(request.subjectId, { ...earlier, busyUntilMs, asker }))
  if (found) return found
  if (asker !== person) throw new Error('Nobody waits for this report any more')

  await keepWritingMark({ key, startedAtMs: clock.now() })
  try {
    const written = await quietApiClient.generateMingshuReport(request)
    void queryClient.invalidateQueries({ queryKey: queryKeys.myReportsAll() })
    void queryClient.invalidateQueries({ queryKey: queryKeys.subjectReportsAll(request.subjectId) })
    return written
  } catch (error) {
    // Also reached when the page is closed or loaded again: the mark must outlive that.
    if (isAnswerLost(error)) lost.add(key)
    else await removeWritingMark()
    throw error
  }
}

interface Search {
  startedAtMs: number
  /** Until then the server may still be at work. */
  busyUntilMs: number
  asker: object
}

/** The report of an earlier request whose answer never came, if the server has written it. */
async function findWritten(subjectId: string, search: Search): Promise<WrittenReport | null> {
  if (search.asker !== person) return null
  const { items } = await quietApiClient.listSubjectArtifacts(subjectId)
  const written = items.find(
    ({ skillName, status, generatedAt }) =>
      skillName === 'skill.bazi' &&
      status === 'active' &&
      Date.parse(generatedAt) > search.startedAtMs - CLOCK_DIFFERENCE_MS,
  )
  if (written) return { artifactId: written.artifactId }
  if (clock.now() >= search.busyUntilMs) return null
  await new Promise<void>(resolve => clock.after(LOOK_EVERY_MS, resolve))
  return findWritten(subjectId, search)
}

const isAnswerLost = (error: unknown) =>
  error instanceof HttpError && (error.status === undefined || error.status >= 502)
