/*
 * Repeats a search for good days from an existing report and promises a new report. The days are
 * returned at once, while the report joins the account's list when the timer fires.
 */
import { Hono } from 'hono'
import { clock } from '@/shared/clock.ts'
import { goodDays } from '../almanac/goodDays.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { dayAhead } from '../core/sampleTime.ts'
import { newCastId } from '../reports/castResults.ts'
import { makeDaysReport } from '../reports/makeReport.ts'

const REPORT_DELAY_MS = 4000

/** Looks for days again, now with the person's birth; the report follows a few seconds later. */
export const recastRoutes = new Hono<BackendEnv>().post('/skills/zeshi/recast', async c => {
  const account = c.get('account')
  const source = requiredText(await readBody(c), 'sourceArtifactId')
  const report = account.reports.find(one => one.sourceArtifactId === source && one.reportType === 'zeshi')
  if (!report || !account.self) throw refusal(404, 'REPORT_NOT_FOUND', '没有找到这份报告')

  // The event and the length of the window come from the earlier result, but the window now starts
  // tomorrow.
  const { rz: earlier } = report.recomputed as { rz: ReturnType<typeof goodDays> }
  const request = {
    event: earlier.evKey,
    from: dayAhead(1),
    days: earlier.win.days,
    subject: account.self,
  }
  // Chosen before the timer starts, so the answer and the later report carry the same id and the
  // client can match them.
  const castArtifactId = newCastId()
  clock.after(REPORT_DELAY_MS, () => {
    const { conversationId } = report
    // Read when the timer fires, so a label changed meanwhile is used, while the request keeps the
    // earlier person.
    const about = { subjectId: account.self?.id, subjectLabel: account.self?.label }
    account.reports.unshift(makeDaysReport(request, { conversationId, castArtifactId, ...about }))
  })
  return c.json({ rz: goodDays(request), castArtifactId })
})
