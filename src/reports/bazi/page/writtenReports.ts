import { quietApiClient } from '@/api/apiClient.ts'
import {
  GENERATE_TIMEOUT_MS,
  type MingshuReportAnswer,
  type MingshuReportRequest,
} from '@/api/reportEndpoints.ts'
import { clock, sleep } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { registerPersonalData } from '@/state/logout.ts'
import { refreshReportLists } from '@/state/refreshReportLists.ts'
import { keepWritingMark, readWritingMark, removeWritingMark } from './writingMark.ts'

type WrittenReport = Partial<MingshuReportAnswer>

/** A connection that fails sooner, as it does offline, never reached the server. */
const ARRIVAL_MS = 1000
/** Long enough to tell that the page isn't being left: then no timer ends. */
const LEAVING_MS = 100
const LOOK_EVERY_MS = 4000
/** How far the clocks of this device and the server may differ. */
const CLOCK_DIFFERENCE_MS = 3_600_000

/** By what was asked for, from the moment it is asked for until a page has opened it. */
const reports = new Map<string, Promise<WrittenReport>>()
/** Who asks: replaced when somebody else may sign in. */
let person = {}
registerPersonalData(() => {
  person = {}
  reports.clear()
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
  const found = earlier && (await findWritten(request.subjectId, earlier.startedAtMs, asker))
  if (found) return found
  if (asker !== person) throw new Error('Nobody waits for this report any more')

  const startedAtMs = clock.now()
  await keepWritingMark({ key, startedAtMs })
  try {
    const written = await quietApiClient.generateMingshuReport(request)
    refreshReportLists()
    if (!written) throw new HttpError('http', 'The answer is empty')
    return written
  } catch (error) {
    const isLost = isAnswerLost(error, clock.now() - startedAtMs)
    // Also reached when the page is closed or loaded again: the mark must outlive that.
    await sleep(LEAVING_MS)
    if (!isLost) await removeWritingMark()
    throw error
  }
}

/** The report of an earlier request whose answer never came. Looks for as long as the server may be at work. */
async function findWritten(
  subjectId: string,
  startedAtMs: number,
  asker: object,
): Promise<WrittenReport | null> {
  if (asker !== person) return null
  const { items } = await quietApiClient.listSubjectArtifacts(subjectId)
  const written = items.find(
    ({ skillName, status, generatedAt }) =>
      skillName === 'skill.bazi' &&
      status === 'active' &&
      Date.parse(generatedAt) > startedAtMs - CLOCK_DIFFERENCE_MS,
  )
  if (written) return { artifactId: written.artifactId }
  if (clock.now() >= startedAtMs + GENERATE_TIMEOUT_MS) return null
  await sleep(LOOK_EVERY_MS)
  return findWritten(subjectId, startedAtMs, asker)
}

/** The server may have written the report all the same. */
function isAnswerLost(error: unknown, afterMs: number) {
  if (!(error instanceof HttpError)) return false
  if (error.kind === 'timeout') return true
  return afterMs >= ARRIVAL_MS && (error.status === undefined || error.status >= 502)
}
