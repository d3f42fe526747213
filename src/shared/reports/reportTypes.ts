import { hasExactKeys, isOneOf, isPlainObject } from '../values.ts'

/** In the order in which lists show them. */
export const REPORT_TYPES = ['bazi', 'liuyao', 'hepan', 'zeshi', 'ceming', 'guanxiang'] as const
export type ReportType = (typeof REPORT_TYPES)[number]

/** What a report of this type is about, in two characters. */
export const REPORT_NOUNS: Readonly<Record<ReportType, string>> = {
  bazi: '生辰',
  liuyao: '解象',
  hepan: '合盘',
  zeshi: '择时',
  ceming: '解名',
  guanxiang: '观相',
}

export const isReportType = (value: unknown): value is ReportType => isOneOf(REPORT_TYPES, value)

export function hasEachReportTypeOnce(types: readonly ReportType[]): boolean {
  return types.length === REPORT_TYPES.length && new Set(types).size === REPORT_TYPES.length
}

export const GUANXIANG_SKILL_ID = 'skill.guanxiang'
export const GUANXIANG_REPORT_TITLE = '观相报告'

export const SKILL_REPORT_TITLES = {
  'skill.bazi': '生辰报告',
  'skill.liuyao': '栖岩解象报告',
  'skill.hepan': '合盘报告',
  'skill.zeshi': '择时报告',
  'skill.ceming': '解名报告',
  [GUANXIANG_SKILL_ID]: GUANXIANG_REPORT_TITLE,
  'skill.ziwei': '紫微命书',
} as const
export type SkillId = keyof typeof SKILL_REPORT_TITLES

export function reportTitleForSkillId(skillId: string): string | undefined {
  return Object.hasOwn(SKILL_REPORT_TITLES, skillId) ? SKILL_REPORT_TITLES[skillId as SkillId] : undefined
}

export type GuanxiangBranch = 'face' | 'palm'

/** A face or palm reading tells its kind by the id of its text. */
export function guanxiangBranchOfNarrative(
  narrativeId: string | null | undefined,
): GuanxiangBranch | undefined {
  if (narrativeId === 'narrative.guanxiang.face') return 'face'
  if (narrativeId === 'narrative.guanxiang.palm') return 'palm'
  return undefined
}

export const guanxiangBranchTitle = (branch: GuanxiangBranch) => (branch === 'face' ? '面相报告' : '手相报告')

/** Ask this before `reportTitleForSkillId`: face and palm readings have titles of their own. */
export function guanxiangReportTitle(
  skillId: string | null | undefined,
  narrativeId?: string | null,
): string | undefined {
  if (skillId !== GUANXIANG_SKILL_ID) return undefined
  const branch = guanxiangBranchOfNarrative(narrativeId)
  return branch ? guanxiangBranchTitle(branch) : GUANXIANG_REPORT_TITLE
}

export const REPORT_ACCESS_STATUSES = ['locked', 'unlocking', 'unlocked'] as const
export type ReportAccessStatus = (typeof REPORT_ACCESS_STATUSES)[number]

export interface ReportAccess {
  reportType: ReportType
  status: ReportAccessStatus
}

export const isReportAccessStatus = (value: unknown): value is ReportAccessStatus =>
  isOneOf(REPORT_ACCESS_STATUSES, value)

/** Whether the user may read this report; nothing when the report doesn't say so properly. */
export function parseReportAccess(report: unknown): ReportAccess | undefined {
  if (!isPlainObject(report) || !hasExactKeys(report.reportAccess, ['reportType', 'status'])) return undefined
  const { reportType, status } = report.reportAccess
  return isReportType(reportType) && isReportAccessStatus(status) ? { reportType, status } : undefined
}
