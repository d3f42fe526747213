import {
  CEMING_PAGE_PATH,
  GUANXIANG_PAGE_PATH,
  GUASHU_PAGE_PATH,
  HEPAN_PAGE_PATH,
  MINGSHU_PAGE_PATH,
  ZESHI_PAGE_PATH,
} from '../pagePaths.ts'
import { hasExactKeys, isOneOf, isPlainObject } from '../values.ts'

/** In the order in which lists show them. */
export const REPORT_TYPES = ['bazi', 'liuyao', 'hepan', 'zeshi', 'ceming', 'guanxiang'] as const
export type ReportType = (typeof REPORT_TYPES)[number]

export interface ReportNames {
  skillId: `skill.${ReportType}`
  /** What it is about, in two characters. */
  noun: string
  title: string
  /** What the chat and the home page offer: the ritual that leads to it. */
  service: string
  pagePath: string
  /** Starts the ritual in the chat. */
  launchMode: Exclude<ReportType, 'liuyao'> | 'gua'
  /** The chat's card for the written report. The one for what was cast is called like the type. */
  reportKind: Exclude<ReportType, 'bazi' | 'liuyao'> | 'mingshu' | 'guashu'
}

export const GUANXIANG_SKILL_ID = 'skill.guanxiang'
export const GUANXIANG_REPORT_TITLE = '观相报告'

/** What a type of report is called, here and at the server. */
export const REPORT_NAMES: Readonly<Record<ReportType, ReportNames>> = {
  bazi: {
    skillId: 'skill.bazi',
    noun: '生辰',
    title: '生辰报告',
    service: '生辰报告',
    pagePath: MINGSHU_PAGE_PATH,
    launchMode: 'bazi',
    reportKind: 'mingshu',
  },
  liuyao: {
    skillId: 'skill.liuyao',
    noun: '解象',
    title: '栖岩解象报告',
    service: '栖岩解象',
    pagePath: GUASHU_PAGE_PATH,
    launchMode: 'gua',
    reportKind: 'guashu',
  },
  hepan: {
    skillId: 'skill.hepan',
    noun: '合盘',
    title: '合盘报告',
    service: '合盘',
    pagePath: HEPAN_PAGE_PATH,
    launchMode: 'hepan',
    reportKind: 'hepan',
  },
  zeshi: {
    skillId: 'skill.zeshi',
    noun: '择时',
    title: '择时报告',
    service: '择时',
    pagePath: ZESHI_PAGE_PATH,
    launchMode: 'zeshi',
    reportKind: 'zeshi',
  },
  ceming: {
    skillId: 'skill.ceming',
    noun: '解名',
    title: '解名报告',
    service: '解名',
    pagePath: CEMING_PAGE_PATH,
    launchMode: 'ceming',
    reportKind: 'ceming',
  },
  guanxiang: {
    skillId: GUANXIANG_SKILL_ID,
    noun: '观相',
    title: GUANXIANG_REPORT_TITLE,
    service: '观相',
    pagePath: GUANXIANG_PAGE_PATH,
    launchMode: 'guanxiang',
    reportKind: 'guanxiang',
  },
}

/** A table with a row for each type, made from its names. */
export const reportTable = <Key extends string, Value>(
  rowOf: (names: ReportNames, type: ReportType) => readonly [Key, Value],
) =>
  Object.fromEntries(REPORT_TYPES.map(type => rowOf(REPORT_NAMES[type], type))) as Readonly<
    Record<Key, Value>
  >

/** The type that goes by this name; nothing for a word that none of them has. */
export const findReportType = (field: keyof ReportNames, name: unknown): ReportType | undefined =>
  REPORT_TYPES.find(type => REPORT_NAMES[type][field] === name)

/** The rows of a table by type that keeps an order of its own. */
export const rowsByType = <Type extends ReportType, Value>(table: Readonly<Record<Type, Value>>) =>
  Object.entries(table) as [Type, Value][]

export const REPORT_NOUNS = reportTable(({ noun }, type) => [type, noun])

export const isReportType = (value: unknown): value is ReportType => isOneOf(REPORT_TYPES, value)

export function hasEachReportTypeOnce(types: readonly ReportType[]): boolean {
  return types.length === REPORT_TYPES.length && new Set(types).size === REPORT_TYPES.length
}

export const SKILL_REPORT_TITLES = {
  ...reportTable(({ skillId, title }) => [skillId, title]),
  'skill.ziwei': '紫微命书',
}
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
