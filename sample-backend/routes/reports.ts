/*
 * Lists, shows, exports and shares the reports an account holds, and makes new birth reports.
 * Routes under /reports find a report by artifact id, the /mingshu route by report id, and both
 * search the caller's own list. Stored reports are turned into client shapes by helpers, so the
 * list and subject routes share one item format and creating or fetching a birth report gives the
 * same answer.
 */
import { type Context, Hono } from 'hono'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { fileUrl, ownUrl } from '../core/ownUrl.ts'
import { numberedPage } from '../core/paging.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { makeBirthReport } from '../reports/makeReport.ts'
import { ENGINE_VERSION, reportArtifact, reportListItem, titleOf } from '../reports/reportAnswers.ts'
import type { StoredReport } from '../reports/StoredReport.ts'
import { peopleOf } from '../rituals/Ritual.ts'
import { simplePdf } from '../samples/simplePdf.ts'

type Call = Context<BackendEnv>

const SAMPLE_PHOTOS = {
  face: { slot: 'face_front', side: 'none', path: '/images/samples/face.jpg' },
  palm: { slot: 'palm', side: 'left', path: '/images/samples/palm.jpg' },
}

export const reportRoutes = new Hono<BackendEnv>()
  .get('/reports', c => {
    // The locked count is taken over all reports, not just the requested page, and anything not
    // "unlocked" counts as locked.
    const { reports } = c.get('account')
    const { items, total } = numberedPage(reports.map(reportListItem), c.req.query())
    return c.json<Answer<'getMyReports'>>({
      items,
      total,
      lockedCount: reports.filter(one => one.access !== 'unlocked').length,
    })
  })
  .get('/subjects/:subject/artifacts', c => {
    const own = c.get('account').reports.filter(one => one.subjectId === c.req.param('subject'))
    return c.json<Answer<'listSubjectArtifacts'>>(numberedPage(own.map(reportListItem), c.req.query()))
  })
  .get('/reports/:artifact', c =>
    c.json<Answer<'getSkillArtifact'>>(reportArtifact(reportOf(c), c.get('account'))),
  )
  .get('/reports/:artifact/pdf', c => {
    const report = reportOf(c)
    const { artifactId, reportType } = report
    const pdf = simplePdf(`Tavik ${reportType} ${artifactId}`)
    // The PDF is made on request and put among the account's files, because the download link
    // points to a stored file.
    const file = c.get('account').files.add(pdf, 'application/pdf', `${artifactId}.pdf`)
    // The file is stored under its artifact id but offered for saving under the report's title,
    // which must be encoded to fit in the query.
    const filename = `${titleOf(report)}.pdf`
    return c.json<Answer<'getSkillArtifactPdfDownload'>>({
      url: `${fileUrl(c, file.id)}?savedAs=${encodeURIComponent(filename)}`,
      filename,
    })
  })
  .post('/reports/:artifact/share', c => {
    // Built from the artifact id alone, so sharing a report again gives the same token.
    const token = `share-${reportOf(c).artifactId}`
    // The page is the client's.
    const origin = c.req.header('origin') ?? ownUrl(c, '')
    return c.json<Answer<'shareSkillArtifact'>>({ token, shareUrl: `${origin}/share/${token}` })
  })
  .get('/reports/:artifact/photos', c => {
    // Samples stand in when the report has no photos field; an empty array stays empty. The palm
    // kind gets the palm picture and every other kind the face.
    const { bodyKind, photos = [SAMPLE_PHOTOS[bodyKind === 'narrative.guanxiang.palm' ? 'palm' : 'face']] } =
      reportOf(c)
    return c.json<Answer<'getGuanxiangReportPhotos'>>({
      photos: photos.map(({ path, ...photo }) => ({ ...photo, url: ownUrl(c, path) })),
    })
  })
  .post('/mingshu/reports', async c => {
    const account = c.get('account')
    const body = await readBody(c)
    const person = peopleOf(account).find(one => one.id === requiredText(body, 'subjectId'))
    if (!person) throw refusal(404, 'PROFILE_SUBJECT_NOT_FOUND', '没有找到这个人')
    const conversationId = typeof body.conversationId === 'string' ? body.conversationId : ''
    const report = makeBirthReport(person, { conversationId })
    // Goes to the front, so the newest report is listed first.
    account.reports.unshift(report)
    return c.json<Answer<'generateMingshuReport'>>(birthReportAnswer(report))
  })
  .get('/mingshu/reports/:report', c => {
    const report = c.get('account').reports.find(one => one.reportId === c.req.param('report'))
    if (!report) throw unknownReport()
    return c.json<Answer<'getMingshuReport'>>(birthReportAnswer(report))
  })

/**
 * A function, so each throw gets its own refusal.
 */
const unknownReport = () => refusal(404, 'REPORT_NOT_FOUND', '没有找到这份报告')

/**
 * Throws rather than returning nothing, so the routes that use it can go straight to the report's
 * fields.
 */
function reportOf(c: Call) {
  const report = c.get('account').reports.find(one => one.artifactId === c.req.param('artifact'))
  if (!report) throw unknownReport()
  return report
}

/**
 * The stored names differ from the client's: recomputed is sent as richChart and body as report.
 * The label is left out when it is missing or empty.
 */
function birthReportAnswer(report: StoredReport) {
  const { recomputed, body, generatedAt, artifactId, reportId, subjectLabel } = report
  return {
    richChart: recomputed,
    report: body,
    safety: { verdict: 'pass' },
    source: { engineVersion: ENGINE_VERSION },
    generatedAt,
    artifactId,
    reportId,
    ...(subjectLabel && { subjectLabel }),
  }
}
