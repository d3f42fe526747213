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

const isDeliverableOf = (kind: string) => (card: KindAndPayload) =>
  card.kind === kind && Boolean(asPlainObject(card.payload)?.deliverable)

export const isCemingDeliverableCard = isDeliverableOf('ceming')
export const isHepanDeliverableCard = isDeliverableOf('hepan')
export const isZeshiDeliverableCard = isDeliverableOf('zeshi')

/** A report that shows through the card it belongs to. */
export const isReportBehindCard = (card: KindAndPayload) =>
  card.kind === 'mingshu' ||
  card.kind === 'guashu' ||
  isCemingDeliverableCard(card) ||
  isHepanDeliverableCard(card) ||
  isZeshiDeliverableCard(card)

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

const DONE_REPORT_KINDS = ['liuyao', 'bazi', 'mingshu', 'guashu', 'zeshi', 'hepan', 'ceming', 'guanxiang']

export function hasDoneReportCard(cards: readonly Pick<ChatCard, 'kind' | 'status'>[]): boolean {
  return cards.some(({ kind, status }) => status === 'done' && DONE_REPORT_KINDS.includes(kind))
}

/** A result may say itself whether it opens over the whole screen; a birth chart does by default. */
export function isFullscreenCard(kind: string, result: unknown): boolean {
  const fullscreen = asPlainObject(asPlainObject(result)?.presentation)?.fullscreen
  return typeof fullscreen === 'boolean' ? fullscreen : kind === 'bazi'
}
