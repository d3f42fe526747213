import {
  REPORT_NAMES,
  type ReportNames,
  type ReportType,
  rowsByType,
  type SkillId,
} from '@/shared/reports/reportTypes.ts'
import { asPlainObject } from '@/shared/values.ts'

export type DeliverableKind = ReportNames['reportKind']

/** What the server calls that which writes them. Look-ups take the first match, so the order counts. */
const REPORT_JOBS: Readonly<Record<ReportType, readonly [service: string, tool: string]>> = {
  liuyao: ['liuyao-guashu', 'liuyao.report'],
  bazi: ['mingshu-report', 'bazi.report'],
  ceming: ['ceming-report', 'ceming.report'],
  hepan: ['hepan-report', 'hepan.report'],
  zeshi: ['zeshi-report', 'zeshi.report'],
  guanxiang: ['guanxiang-report', 'guanxiang.report'],
}

/** The reports that a chat run can produce. */
export const DELIVERABLE_KINDS = rowsByType(REPORT_JOBS).map(([type, [service, tool]]) => {
  const { reportKind, skillId, title, noun } = REPORT_NAMES[type]
  return {
    kind: reportKind,
    // The server names no skill for a birth report.
    skillName: type === 'bazi' ? undefined : skillId,
    title,
    reportNoun: noun,
    pendingServiceNames: [service],
    pendingToolNames: [tool],
    reportSkillId: skillId,
  }
})

export const REPORT_SKILL_BY_KIND: ReadonlyMap<string, SkillId> = new Map(
  DELIVERABLE_KINDS.map(row => [row.kind, row.reportSkillId]),
)

const rowOf = (kind: string) => DELIVERABLE_KINDS.find(row => row.kind === kind)

export const isDeliverableKind = (kind: string): kind is DeliverableKind => rowOf(kind) !== undefined
export const reportTitleForKind = (kind: string): string => rowOf(kind)?.title ?? kind
export const reportNounForKind = (kind: string): string | null => rowOf(kind)?.reportNoun ?? null

/** Which report a tool's result holds. */
export function deliverableKindOf(result: unknown): DeliverableKind | null {
  const deliverable = asPlainObject(asPlainObject(result)?.deliverable)
  if (!deliverable) return null
  const skillName = typeof deliverable.skillName === 'string' ? deliverable.skillName : undefined
  return DELIVERABLE_KINDS.find(row => row.skillName === skillName)?.kind ?? null
}

/** Which report a long job writes. */
export function pendingKindOf(event: { serviceName?: string; name?: string }): DeliverableKind | null {
  const row = DELIVERABLE_KINDS.find(
    ({ pendingServiceNames, pendingToolNames }) =>
      pendingServiceNames.some(name => name === event.serviceName) ||
      pendingToolNames.some(name => name === event.name),
  )
  return row?.kind ?? null
}
