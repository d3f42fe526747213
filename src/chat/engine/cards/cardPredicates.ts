import {
  findReportType,
  isReportType,
  REPORT_NAMES,
  REPORT_TYPES,
  type ReportType,
} from '@/shared/reports/reportTypes.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { ChatCard } from './ChatCard.ts'
import { isDeliverableKind } from './deliverables.ts'

type KindAndPayload = Pick<ChatCard, 'kind' | 'payload'>

export function isPendingReportCard({ kind, payload }: KindAndPayload): boolean {
  return isDeliverableKind(kind) && Boolean(asPlainObject(payload)?.pending)
}

export function isTrailingCard(card: KindAndPayload & Pick<ChatCard, 'trailing'>): boolean {
  return isDeliverableKind(card.kind) && (isPendingReportCard(card) || card.trailing === true)
}

/** The card of the report itself; where the cast's has the same kind, that one doesn't hold the report. */
const isDeliverableOf = (type: ReportType) => {
  const { reportKind } = REPORT_NAMES[type]
  return ({ kind, payload }: KindAndPayload) =>
    kind === reportKind && (reportKind !== type || Boolean(asPlainObject(payload)?.deliverable))
}

export const isCemingDeliverableCard = isDeliverableOf('ceming')
export const isHepanDeliverableCard = isDeliverableOf('hepan')
export const isZeshiDeliverableCard = isDeliverableOf('zeshi')

/** A report that shows through the card it belongs to. A face or palm reading has no other card. */
export const isReportBehindCard = (card: KindAndPayload) =>
  REPORT_TYPES.some(type => type !== 'guanxiang' && isDeliverableOf(type)(card))

/** A ritual picked a report that was there before. Each ritual that does so shows it anew. */
export const isExistingReport = ({ kind, payload }: KindAndPayload) =>
  (kind === 'mingshu' || kind === 'ceming') && asPlainObject(payload)?.existingDeliverable === true

/** Only these are drawn as a row of their own. */
export const isPlainCard = (card: KindAndPayload) => !isReportBehindCard(card) && !isPendingReportCard(card)

/** Where the follow-up questions of a report stand in a message. */
export function followupBlockPosition({
  trailing,
}: {
  trailing: number
}): 'after-trailing' | 'after-leading' {
  return trailing > 0 ? 'after-trailing' : 'after-leading'
}

const isReportKind = (kind: string) => isReportType(kind) || findReportType('reportKind', kind) !== undefined

export function hasDoneReportCard(cards: readonly Pick<ChatCard, 'kind' | 'status'>[]): boolean {
  return cards.some(({ kind, status }) => status === 'done' && isReportKind(kind))
}

/** A result may say itself whether it opens over the whole screen; a birth chart does by default. */
export function isFullscreenCard(kind: string, result: unknown): boolean {
  const fullscreen = asPlainObject(asPlainObject(result)?.presentation)?.fullscreen
  return typeof fullscreen === 'boolean' ? fullscreen : kind === 'bazi'
}
