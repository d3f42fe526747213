import type { SkillId } from '@/shared/reports/reportTypes.ts'
import { inviteLoginPath, type SharedReportView, sharedReportPagePath } from '@/shared/shareTexts.ts'

const SHARE_TITLES: Partial<Record<SkillId, string>> = {
  'skill.liuyao': '塔维 · 我的栖岩解象报告',
  'skill.hepan': '塔维 · 我们的合盘报告',
  'skill.zeshi': '塔维 · 我的择时报告',
}

export const reportShareTitle = (skillId: SkillId) => SHARE_TITLES[skillId] ?? '塔维 · 我的报告'

interface ReportShareMessageParts {
  title: string
  /** Of the shared report; without one the message invites to the app. */
  token?: string
  inviteCode?: string | null
  imageUrl: string
  view?: SharedReportView
}

export function reportShareMessage({ title, token, inviteCode, imageUrl, view }: ReportShareMessageParts) {
  return { title, path: token ? sharedReportPagePath(token, view) : inviteLoginPath(inviteCode), imageUrl }
}

/** A link to the lite view of a report; the other view needs no mark. */
export function withLiteView(url: string, view?: SharedReportView): string {
  if (view !== 'lite' || !url) return url
  return `${url}${url.includes('?') ? '&' : '?'}view=lite`
}
