import { decodeLeniently } from './decodeLeniently.ts'
import { LOGIN_PAGE_PATH, SHARED_REPORT_PAGE_PATH } from './pagePaths.ts'
import { asPlainObject, isNonBlankString } from './values.ts'

export const DEFAULT_SHARE_TITLE = '塔维 · 与老师聊人生'

export type SharedReportView = 'lite' | 'pro'

type PageParams = Readonly<Record<string, unknown>>

export function sharedReportTokenParam(params: PageParams): string {
  return firstParam(params.t) || firstParam(params.token)
}

export function sharedReportViewParam(params: PageParams): SharedReportView | undefined {
  const view = firstParam(params.view)
  return view === 'lite' || view === 'pro' ? view : undefined
}

function firstParam(value: unknown): string {
  if (Array.isArray(value)) return firstParam(value[0])
  return typeof value === 'string' ? decodeLeniently(value.trim()) : ''
}

export function sharedReportPagePath(token: string, view?: SharedReportView): string {
  const path = `${SHARED_REPORT_PAGE_PATH}?t=${encodeURIComponent(token)}`
  return view === 'lite' ? `${path}&view=lite` : path
}

/** Where a visitor of a shared report signs up: the login knows who invited them and leads back. */
export function sharedReportLoginTarget(token: string, view?: SharedReportView) {
  return { path: LOGIN_PAGE_PATH, params: { shareToken: token, redirect: sharedReportPagePath(token, view) } }
}

/** The first match counts: a skill's name may hold several of these words. */
const REPORT_TITLE_WORDS: [word: string, title: string][] = [
  ['hepan', '合盘报告'],
  ['guanxiang', '观相报告'],
  ['liuyao', '解象报告'],
  ['gua', '解象报告'],
  ['ceming', '解名报告'],
  ['name', '解名报告'],
  ['zeshi', '择时报告'],
  ['bazi', '生辰报告'],
]

export function matchReportTitle(skill = ''): string {
  const name = skill.toLowerCase()
  return REPORT_TITLE_WORDS.find(([word]) => name.includes(word))?.[1] ?? '报告'
}

export function sharedReportTitle(skill?: string, label?: string): string {
  return label?.trim() || `朋友分享的${matchReportTitle(skill)}`
}

/** The question that a shared hexagram answers. */
export function liuyaoQuestionOf(skill: string, chart: unknown): string | null {
  const question = asPlainObject(chart)?.question
  return skill.toLowerCase().includes('liuyao') && isNonBlankString(question) ? question.trim() : null
}

export function shareGateTexts(signedIn: boolean) {
  return signedIn
    ? { heading: '查看完整解读', sub: '登录塔维后查看完整内容', button: '登录查看' }
    : { heading: '注册看全文', sub: '注册塔维 · 解锁完整解读,你与好友都享专属福利', button: '注册看全文' }
}

export function inviteLoginPath(inviteCode?: string | null): string {
  return inviteCode ? `${LOGIN_PAGE_PATH}?inviteCode=${inviteCode}` : LOGIN_PAGE_PATH
}
