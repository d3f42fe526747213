/*
 * Writes the links and texts for shared reports and reads a link's parameters back.
 * sharedReportPagePath puts the token and view into the path that sharedReportTokenParam and
 * sharedReportViewParam later take apart. Titles start from a skill's name, which sharedReportType
 * turns into a report type and that into a noun.
 */
import { decodeLeniently } from './decodeLeniently.ts'
import { LOGIN_PAGE_PATH, SHARED_REPORT_PAGE_PATH } from './pagePaths.ts'
import { REPORT_NOUNS, type ReportType, rowsByType } from './reports/reportTypes.ts'
import { asPlainObject, isNonBlankString } from './values.ts'

export const DEFAULT_SHARE_TITLE = '塔维 · 与老师聊人生'

export type SharedReportView = 'lite' | 'pro'

type PageParams = Readonly<Record<string, unknown>>

export function sharedReportTokenParam(params: PageParams): string {
  // firstParam answers a missing parameter with an empty text, so `||` is needed to reach `token`;
  // `??` would stop at `t`.
  return firstParam(params.t) || firstParam(params.token)
}

export function sharedReportViewParam(params: PageParams): SharedReportView | undefined {
  const view = firstParam(params.view)
  return view === 'lite' || view === 'pro' ? view : undefined
}

function firstParam(value: unknown): string {
  // A repeated parameter comes as an array; an empty array ends as an empty text.
  if (Array.isArray(value)) return firstParam(value[0])
  return typeof value === 'string' ? decodeLeniently(value.trim()) : ''
}

export function sharedReportPagePath(token: string, view?: SharedReportView): string {
  // Encoding keeps a token with '&' or '/' whole: 'a/b' becomes t=a%2Fb.
  const path = `${SHARED_REPORT_PAGE_PATH}?t=${encodeURIComponent(token)}`
  // 'pro' is not written, so its path equals the one without a view.
  return view === 'lite' ? `${path}&view=lite` : path
}

/** Where a visitor of a shared report signs up: the login knows who invited them and leads back. */
export function sharedReportLoginTarget(token: string, view?: SharedReportView) {
  return { path: LOGIN_PAGE_PATH, params: { shareToken: token, redirect: sharedReportPagePath(token, view) } }
}

/** A skill's name may hold several of these words: the first match counts. */
const SKILL_WORDS: Readonly<Record<ReportType, readonly string[]>> = {
  hepan: ['hepan'],
  guanxiang: ['guanxiang'],
  liuyao: ['liuyao', 'gua'],
  ceming: ['ceming', 'name'],
  zeshi: ['zeshi'],
  bazi: ['bazi'],
}

export function sharedReportType(skill = ''): ReportType | undefined {
  const name = skill.toLowerCase()
  // The order of the table's rows decides. 'guanxiang' contains 'gua', so its row must stay before
  // liuyao, or face and palm readings would count as hexagrams.
  return rowsByType(SKILL_WORDS).find(([, words]) => words.some(word => name.includes(word)))?.[0]
}

export function matchReportTitle(skill?: string): string {
  // An unknown skill leaves the noun out, and the title is just 报告.
  const type = sharedReportType(skill)
  return `${type ? REPORT_NOUNS[type] : ''}报告`
}

export function sharedReportTitle(skill?: string, label?: string): string {
  return label?.trim() || `朋友分享的${matchReportTitle(skill)}`
}

/** The question that a shared hexagram answers. */
export function liuyaoQuestionOf(skill: string, chart: unknown): string | null {
  // A chart that is no object, or a blank question, gives null.
  const question = asPlainObject(chart)?.question
  return skill.toLowerCase().includes('liuyao') && isNonBlankString(question) ? question.trim() : null
}

export function shareGateTexts(signedIn: boolean) {
  return signedIn
    ? { heading: '查看完整解读', sub: '登录塔维后查看完整内容', button: '登录查看' }
    : { heading: '注册看全文', sub: '注册塔维 · 解锁完整解读,你与好友都享专属福利', button: '注册看全文' }
}

/**
 * Null, undefined and an empty code all lead to the plain login page.
 */
export function inviteLoginPath(inviteCode?: string | null): string {
  return inviteCode ? `${LOGIN_PAGE_PATH}?inviteCode=${inviteCode}` : LOGIN_PAGE_PATH
}
