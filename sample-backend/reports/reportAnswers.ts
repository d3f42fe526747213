/*
 * Shapes a stored report for the places that show it: a list entry, the whole artifact, and the
 * result that a finished run hands to the chat. All three take the skill name from the report type
 * through REPORT_NAMES, and optional fields are left out instead of being sent empty. Access is
 * decided in one way throughout: any status other than 'unlocked' counts as locked.
 */
import { guanxiangReportTitle, REPORT_NAMES, reportTitleForSkillId } from '@/shared/reports/reportTypes.ts'
import type { Account } from '../core/Account.ts'
import type { StoredReport } from './StoredReport.ts'

export const ENGINE_VERSION = 'sample-1'

export const skillNameOf = (report: StoredReport) => REPORT_NAMES[report.reportType].skillId

/**
 * Goes from the most specific title to the most general: first one that depends on the body kind,
 * then the one for the skill, and a plain word when neither gives a result.
 */
export const titleOf = (report: StoredReport) =>
  guanxiangReportTitle(skillNameOf(report), report.bodyKind) ??
  reportTitleForSkillId(skillNameOf(report)) ??
  '报告'

export const reportListItem = (report: StoredReport) => ({
  artifactId: report.artifactId,
  title: titleOf(report),
  skillName: skillNameOf(report),
  generatedAt: report.generatedAt,
  status: report.status,
  locked: report.access !== 'unlocked',
  ...(report.subjectLabel && { subjectName: report.subjectLabel }),
})

/** The whole report; a locked one keeps its reading to itself. */
export function reportArtifact(report: StoredReport, { chat }: Account) {
  // Decides whether recomputed and body are present at all. A locked report lacks both keys, while
  // its id, type, access and subject are still sent.
  const isOpen = report.access === 'unlocked'
  return {
    artifactId: report.artifactId,
    ...(report.reportId && { reportId: report.reportId }),
    skillName: skillNameOf(report),
    artifactKind: 'deliverable',
    locked: !isOpen,
    reportAccess: { reportType: report.reportType, status: report.access },
    generatedAt: report.generatedAt,
    engineVersion: ENGINE_VERSION,
    ...(report.subjectLabel && { subjectLabel: report.subjectLabel }),
    ...(isOpen && { recomputed: report.recomputed }),
    ...(isOpen && { body: { ...(report.bodyKind && { bodyKind: report.bodyKind }), body: report.body } }),
    safety: { verdict: 'pass' },
    source: {
      spaceId: chat.workspaceId,
      conversationId: report.conversationId,
      agentInstanceId: chat.agentInstanceId,
    },
    ...(report.sourceArtifactId && { result: { sourceArtifactId: report.sourceArtifactId } }),
  }
}

/**
 * Typed as a Record over the report types, so a new type does not compile until it has its
 * questions here; reportResult maps over the entry without a fallback.
 */
const FOLLOW_UPS: Record<StoredReport['reportType'], string[]> = {
  bazi: ['我今年最该把力气用在哪里？', '我的性子里，哪一处该收一收？', '什么样的人适合和我长久相处？'],
  liuyao: ['如果对方一直没有回音，我该等吗？', '这件事最晚什么时候会有结果？', '我现在第一步该做什么？'],
  hepan: ['我们最容易为什么事吵架？', '他心里在意的是什么？', '怎样把话说到一处？'],
  zeshi: ['这一天之前要准备些什么？', '如果当天下雨怎么办？', '有没有更近一点的日子？'],
  ceming: ['我的名字适合做什么行当？', '当下这一变，意味着什么？', '怎样用好名字里的长处？'],
  guanxiang: ['我的面相里，哪一处最旺？', '近来气色说明了什么？', '起居上该怎么调？'],
}

/** What a finished report run hands to the chat, live and in the history. */
export function reportResult(report: StoredReport, reused?: { ritualRunId: string }) {
  // For a report chosen again, reused adds existingDeliverable and the id of the ritual that
  // handed it over. The recap is tested against undefined, unlike the other optional fields, which
  // are dropped for any falsy value.
  const { artifactId, reportId, reportType, subjectId, subjectLabel, sourceArtifactId, cardSummary } = report
  return {
    deliverable: {
      // The chat tells a birth-chart report by the missing name.
      ...(reportType !== 'bazi' && { skillName: skillNameOf(report) }),
      artifactId,
      ...(reportId && { reportId }),
      ...(subjectId && { subjectId }),
      ...(subjectLabel && { subjectLabel }),
      ...(sourceArtifactId && { sourceArtifactId }),
      ...(report.access !== 'unlocked' && { locked: true }),
      ...(cardSummary && { cardMeta: { bodyKind: report.bodyKind, cardSummary, subjectLabel } }),
    },
    ...(report.recap !== undefined && { reportRecap: report.recap }),
    followupQuestions: FOLLOW_UPS[reportType].map(question => ({ question, category: reportType })),
    ...(reused && { existingDeliverable: true, ritualRunId: reused.ritualRunId }),
  }
}
