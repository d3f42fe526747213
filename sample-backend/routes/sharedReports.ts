import { type Context, Hono } from 'hono'
import { type Account, FURNISHED_PHONE } from '../core/Account.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { refusal } from '../core/refusal.ts'
import { requireSignIn } from '../core/signedIn.ts'
import { sectionedReading } from '../readings/faceReading.ts'
import { ENGINE_VERSION, skillNameOf, titleOf } from '../reports/reportAnswers.ts'
import type { StoredReport } from '../reports/StoredReport.ts'

/** A friend may open these without an account; then only the beginning shows, without names and births. */
export const sharedReportRoutes = new Hono<BackendEnv>()
  .get('/:token', c => {
    const { report, owner } = sharedReport(c)
    const { skill, shareLabel, chart } = frameOf(report)
    const masked = (text: string) =>
      knownNames(report, owner).reduce((rest, name) => rest.replaceAll(name, maskedName(name)), text)
    return c.json<Answer<'getSharedReportPreview'>>({
      skill,
      shareLabel: masked(shareLabel),
      // Whoever has the pillars has the birth; a hexagram only tells what was asked.
      chart: report.reportType === 'liuyao' ? withTexts(chart, masked) : {},
      preview: masked(longestTexts(bodyOf(report), 3).join('\n\n')),
      hasMore: true,
    })
  })
  .get('/:token/full', requireSignIn, c => {
    const { report } = sharedReport(c)
    const { artifactId, bodyKind, generatedAt } = report
    return c.json<Answer<'getSharedReportFull'>>({
      ...frameOf(report),
      body: bodyOf(report),
      ...(bodyKind && { bodyKind }),
      artifactId,
      engineVersion: ENGINE_VERSION,
      generatedAt,
    })
  })

/** The token is "share-<artifact>"; "share-<kind>" shows the furnished account's first report of a kind. */
function sharedReport(c: Context<BackendEnv>) {
  const world = c.get('world')
  const name = c.req.param('token')?.replace(/^share-/, '') ?? ''
  const isNamed = ({ artifactId }: StoredReport) => artifactId === name
  const isSample = ({ reportType, access, status }: StoredReport) =>
    reportType === name && access === 'unlocked' && status === 'active'

  const furnished = world.open(FURNISHED_PHONE)
  const owner = [...world.accounts()].find(({ reports }) => reports.some(isNamed)) ?? furnished
  const report = owner.reports.find(isNamed) ?? owner.reports.findLast(isSample)
  if (!report || owner.switches.isOn('shareWithdrawn'))
    throw refusal(410, 'SHARED_REPORT_WITHDRAWN', '这份分享已经收回')
  return { report, owner }
}

const frameOf = (report: StoredReport) => ({
  skill: skillNameOf(report),
  shareLabel: report.subjectLabel ? `${report.subjectLabel}的${titleOf(report)}` : '',
  chart: report.recomputed,
})

/** A match is about two people, and a question may name others. */
const knownNames = ({ subjectLabel }: StoredReport, { contacts }: Account) => [
  ...(subjectLabel?.split(' · ') ?? []),
  ...contacts.map(({ label }) => label),
]

const maskedName = ([first = '', ...rest]: string) => first + '*'.repeat(rest.length)

const withTexts = (value: unknown, change: (text: string) => string) =>
  JSON.parse(JSON.stringify(value, (_, part) => (typeof part === 'string' ? change(part) : part)))

/** Face and palm readings are shared as titled texts, without the photo. */
const bodyOf = ({ reportType, bodyKind, body }: StoredReport) =>
  reportType === 'guanxiang' ? sectionedReading(bodyKind?.endsWith('palm') ? 'palm' : 'face') : body

/** They say the most. */
const longestTexts = (body: unknown, count: number) =>
  [...new Set(textsIn(body))].toSorted((a, b) => b.length - a.length).slice(0, count)

function textsIn(value: unknown): string[] {
  if (typeof value === 'string') return [value]
  return value && typeof value === 'object' ? Object.values(value).flatMap(textsIn) : []
}
