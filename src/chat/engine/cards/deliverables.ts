import {
  GUANXIANG_REPORT_TITLE,
  REPORT_NOUNS,
  SKILL_REPORT_TITLES,
  type SkillId,
} from '@/shared/reports/reportTypes.ts'
import { asPlainObject } from '@/shared/values.ts'

/** The reports that a chat run can produce. Look-ups take the first match, so the order counts. */
export const DELIVERABLE_KINDS = [
  {
    kind: 'guashu',
    skillName: 'skill.liuyao',
    title: SKILL_REPORT_TITLES['skill.liuyao'],
    reportNoun: REPORT_NOUNS.liuyao,
    pendingServiceNames: ['liuyao-guashu'],
    pendingToolNames: ['liuyao.report'],
    reportSkillId: 'skill.liuyao',
  },
  {
    kind: 'mingshu',
    // The server names no skill for this one.
    skillName: undefined,
    title: SKILL_REPORT_TITLES['skill.bazi'],
    reportNoun: REPORT_NOUNS.bazi,
    pendingServiceNames: ['mingshu-report'],
    pendingToolNames: ['bazi.report'],
    reportSkillId: 'skill.bazi',
  },
  {
    kind: 'ceming',
    skillName: 'skill.ceming',
    title: SKILL_REPORT_TITLES['skill.ceming'],
    reportNoun: REPORT_NOUNS.ceming,
    pendingServiceNames: ['ceming-report'],
    pendingToolNames: ['ceming.report'],
    reportSkillId: 'skill.ceming',
  },
  {
    kind: 'hepan',
    skillName: 'skill.hepan',
    title: SKILL_REPORT_TITLES['skill.hepan'],
    reportNoun: REPORT_NOUNS.hepan,
    pendingServiceNames: ['hepan-report'],
    pendingToolNames: ['hepan.report'],
    reportSkillId: 'skill.hepan',
  },
  {
    kind: 'zeshi',
    skillName: 'skill.zeshi',
    title: SKILL_REPORT_TITLES['skill.zeshi'],
    reportNoun: REPORT_NOUNS.zeshi,
    pendingServiceNames: ['zeshi-report'],
    pendingToolNames: ['zeshi.report'],
    reportSkillId: 'skill.zeshi',
  },
  {
    kind: 'guanxiang',
    skillName: 'skill.guanxiang',
    title: GUANXIANG_REPORT_TITLE,
    reportNoun: REPORT_NOUNS.guanxiang,
    pendingServiceNames: ['guanxiang-report'],
    pendingToolNames: ['guanxiang.report'],
    reportSkillId: 'skill.guanxiang',
  },
] as const

export type DeliverableKind = (typeof DELIVERABLE_KINDS)[number]['kind']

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
