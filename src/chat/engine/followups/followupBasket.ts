import type { SkillId } from '@/shared/reports/reportTypes.ts'
import { artifactReportQuote } from '../quotes/buildQuote.ts'
import type { ChatQuote } from '../quotes/ChatQuote.ts'

/** The questions that a reader gathers about a report, to ask them in the chat together. */
export type FollowupBasket = readonly string[]

export const FOLLOWUP_BASKET_MAX = 3

export const isFollowupBasketFull = (basket: FollowupBasket) => basket.length >= FOLLOWUP_BASKET_MAX

/** A blank question, or one too many, changes nothing. */
export function addFollowup(basket: FollowupBasket, question: string): string[] {
  const added = question.trim()
  return added && !isFollowupBasketFull(basket) ? [...basket, added] : [...basket]
}

export const removeFollowupAt = (basket: FollowupBasket, index: number) =>
  basket.filter((_, i) => i !== index)

/** What would be asked now: the question still being typed counts. */
export const basketWithDraft = addFollowup

export function followupPrefillText(questions: readonly string[]): string {
  const asked = questions.map(question => question.trim()).filter(Boolean)
  if (asked.length <= 1) return asked[0] ?? ''
  return ['关于这份报告，我想问：', ...asked.map((question, i) => `${i + 1}. ${question}`)].join('\n')
}

export const followupCounterLabel = (basket: FollowupBasket) =>
  `问题列表 · ${basket.length}/${FOLLOWUP_BASKET_MAX}`

export function buildFollowupAsk(
  report: { skillId: SkillId; artifactId: string; name: string },
  basket: FollowupBasket,
  draft: string,
): { quote: ChatQuote | null; prefill: string } {
  return { quote: artifactReportQuote(report), prefill: followupPrefillText(basketWithDraft(basket, draft)) }
}

export const appendLine = (text: string, extra: string) => (extra.trim() ? `${text}\n${extra.trim()}` : text)
