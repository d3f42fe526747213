import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { reportOpenKeyOf } from '@/chat/engine/cards/ReportOpenKey.ts'
import { reportRefFromCard } from '@/chat/engine/quotes/reportRefFromCard.ts'
import { isText } from '@/shared/isText.ts'
import { isReportType } from '@/shared/reports/reportTypes.ts'
import { asPlainObject, isNonBlankString } from '@/shared/values.ts'

export interface DeliverableCardMeta {
  bodyKind?: string
  cardSummary?: string
  /** Whose report it is. */
  subjectLabel?: string
}

export function deliverableCardMeta(payload: unknown): DeliverableCardMeta {
  const deliverable = asPlainObject(asPlainObject(payload)?.deliverable)
  const { bodyKind, cardSummary, subjectLabel } = asPlainObject(deliverable?.cardMeta) ?? {}
  return {
    ...(isText(bodyKind) && { bodyKind }),
    ...(isNonBlankString(cardSummary) && { cardSummary: cardSummary.trim() }),
    ...(isNonBlankString(subjectLabel) && { subjectLabel: subjectLabel.trim() }),
  }
}

export interface FollowupQuestion {
  question: string
  category: string
}

const MAX_FOLLOWUP_QUESTIONS = 3

/** What a reader of the report may want to ask next. */
export function readFollowupQuestions(payload: unknown): FollowupQuestion[] {
  const listed = asPlainObject(payload)?.followupQuestions
  if (!Array.isArray(listed)) return []
  return listed
    .flatMap(entry => {
      const { question, category } = asPlainObject(entry) ?? {}
      if (!isNonBlankString(question)) return []
      return { question: question.trim(), category: typeof category === 'string' ? category : '' }
    })
    .slice(0, MAX_FOLLOWUP_QUESTIONS)
}

/** A face or palm reading brings no questions. */
const mayBringQuestions = (kind: string) => kind !== 'guanxiang' && isReportType(kind)

/** The card of a message that its follow-up questions, its quote and its rating belong to. */
export function primaryReportCard(cards: readonly ChatCard[]): ChatCard | undefined {
  return (
    cards.find(({ kind, payload }) => mayBringQuestions(kind) && readFollowupQuestions(payload).length > 0) ??
    cards.find(card => reportRefFromCard(card))
  )
}

export const cardHasReportOpenKey = ({ payload }: ChatCard) => asPlainObject(payload)?.reportOpenKey != null

/** The person that a report is about, to ask on about the same one. */
export function subjectRefFromReportKey(payload: unknown): { subjectId: string } | undefined {
  const subjectId = reportOpenKeyOf(payload)?.subjectId
  return isNonBlankString(subjectId) ? { subjectId: subjectId.trim() } : undefined
}

/** What a locked report shows of its summary. */
export function shortenLabel(text: string): string {
  const label = Array.from(text.trim())
  if (label.length <= 10) return label.join('')
  return `${label.slice(0, Math.max(6, Math.floor(label.length / 2))).join('')}…`
}
