import { type Context, Hono } from 'hono'
import { isPlainObject } from '@/shared/values.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { fileUrl, ownUrl } from '../core/ownUrl.ts'
import { numberedPage } from '../core/paging.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { requireSignIn } from '../core/signedIn.ts'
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
    const { reports } = c.get('account')
    const { items, total } = numberedPage(reports.map(reportListItem), c.req.query())
    return c.json({ items, total, lockedCount: reports.filter(one => one.access !== 'unlocked').length })
  })
  .get('/subjects/:subject/artifacts', c => {
    const own = c.get('account').reports.filter(one => one.subjectId === c.req.param('subject'))
    return c.json(numberedPage(own.map(reportListItem), c.req.query()))
  })
  .get('/reports/:artifact', c => c.json(reportArtifact(reportOf(c), c.get('account'))))
  .get('/reports/:artifact/pdf', c => {
    const report = reportOf(c)
    const { artifactId, reportType } = report
    const pdf = simplePdf(`Tavik ${reportType} ${artifactId}`)
    const file = c.get('account').files.add(pdf, 'application/pdf', `${artifactId}.pdf`)
    return c.json({ url: fileUrl(c, file.id), filename: `${titleOf(report)}.pdf` })
  })
  .post('/reports/:artifact/share', c => {
    const token = `share-${reportOf(c).artifactId}`
    return c.json({ token, shareUrl: ownUrl(c, `/share/${token}`) })
  })
  .get('/reports/:artifact/photos', c => {
    const { bodyKind, photos = [SAMPLE_PHOTOS[bodyKind === 'narrative.guanxiang.palm' ? 'palm' : 'face']] } =
      reportOf(c)
    return c.json({ photos: photos.map(({ path, ...photo }) => ({ ...photo, url: ownUrl(c, path) })) })
  })
  .post('/mingshu/reports', async c => {
    const account = c.get('account')
    const body = await readBody(c)
    const person = peopleOf(account).find(one => one.id === requiredText(body, 'subjectId'))
    if (!person) throw refusal(404, 'PROFILE_SUBJECT_NOT_FOUND', '没有找到这个人')
    const conversationId = typeof body.conversationId === 'string' ? body.conversationId : ''
    const report = makeBirthReport(person, { conversationId })
    account.reports.unshift(report)
    return c.json(birthReportAnswer(report))
  })
  .get('/mingshu/reports/:report', c => {
    const report = c.get('account').reports.find(one => one.reportId === c.req.param('report'))
    if (!report) throw unknownReport()
    return c.json(birthReportAnswer(report))
  })

/** A friend may open these without an account; then only the beginning shows. */
export const sharedReportRoutes = new Hono<BackendEnv>()
  .get('/:token', c => {
    const report = sharedReport(c)
    const texts = readable(report.body).slice(0, 3)
    return c.json({
      ...sharedFrame(report),
      chart: report.recomputed,
      preview: texts.join('\n\n'),
      hasMore: true,
    })
  })
  .get('/:token/full', requireSignIn, c => {
    const report = sharedReport(c)
    return c.json({
      ...sharedFrame(report),
      chart: report.recomputed,
      body: report.body,
      ...(report.bodyKind && { bodyKind: report.bodyKind }),
      artifactId: report.artifactId,
      engineVersion: ENGINE_VERSION,
      generatedAt: report.generatedAt,
    })
  })

const unknownReport = () => refusal(404, 'REPORT_NOT_FOUND', '没有找到这份报告')
const sharedFrame = (report: StoredReport) => ({
  skill: `skill.${report.reportType}`,
  shareLabel: report.subjectLabel ? `${report.subjectLabel}的${titleOf(report)}` : '',
})

function reportOf(c: Call) {
  const report = c.get('account').reports.find(one => one.artifactId === c.req.param('artifact'))
  if (!report) throw unknownReport()
  return report
}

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

/** "share-<artifact>" as handed out, or "share-<kind>" for the furnished account's first open report of a kind. */
function sharedReport(c: Call) {
  const world = c.get('world')
  const name = c.req.param('token')?.replace(/^share-/, '') ?? ''
  const furnished = world.open('13800000001')
  for (const account of [furnished, ...world.accounts()]) {
    const report =
      account.reports.find(one => one.artifactId === name) ??
      sampleOfKind(account === furnished, account.reports, name)
    if (report && !account.switches.isOn('shareWithdrawn')) return report
  }
  throw refusal(410, 'SHARED_REPORT_WITHDRAWN', '这份分享已经收回')
}

/** Face readings are shared in the older form of titled texts. */
const sampleOfKind = (isFurnished: boolean, reports: readonly StoredReport[], kind: string) =>
  isFurnished
    ? reports.find(
        one =>
          one.reportType === kind &&
          one.access === 'unlocked' &&
          (kind !== 'guanxiang' || hasSections(one.body)),
      )
    : undefined
const hasSections = (body: unknown) => isPlainObject(body) && 'sections' in body

function readable(value: unknown): string[] {
  if (typeof value === 'string') return value.length > 12 ? [value] : []
  return value && typeof value === 'object' ? Object.values(value).flatMap(readable) : []
}
