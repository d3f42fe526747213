import { asPlainObject } from '@/shared/values.ts'
import type { CardTable, ChatCard } from './ChatCard.ts'
import type { DeliverableKind } from './deliverables.ts'
import { pillarsKey } from './pillarsKey.ts'
import type { ReportOpenKey } from './ReportOpenKey.ts'
import { recapCardKind } from './reportRecapCard.ts'

/** A finished report that looks for the card the user already sees. */
export interface ReportLink {
  kind: DeliverableKind
  key: ReportOpenKey
  sourceToolCallId?: string
  followupQuestions?: readonly unknown[]
  /**
   * The birth whose chart may carry the key when no near card can: null means any chart, and without it
   * only near cards count.
   */
  pillars?: string | null
}

/** The card with the report's key; null when it can't carry it, or carries one already. */
export function attachReportOpenKey(card: ChatCard, link: ReportLink): ChatCard | null {
  const payload = asPlainObject(card.payload) ?? {}
  const { kind, key, sourceToolCallId, followupQuestions = [] } = link
  // A face or palm reading has no card before its report.
  if (kind === 'guanxiang' || card.kind !== recapCardKind(kind)) return null
  if (payload.reportOpenKey || payload.deliverable) return null
  if (findsBySource(link) && (!key.sourceArtifactId || key.sourceArtifactId !== payload.artifactId))
    return null
  return {
    ...card,
    payload: {
      ...payload,
      reportOpenKey: key,
      ...(sourceToolCallId && { sourceToolCallId }),
      followupQuestions,
    },
  }
}

/** A hexagram report belongs to its hexagram only, and so does any report that names its source. */
const findsBySource = ({ kind, key }: ReportLink) => kind === 'guashu' || key.sourceArtifactId !== undefined

/** Gives the key to a card below one of the run's messages, the latest first; null when none takes it. */
export function attachReportKeyToMessageCards(
  cards: CardTable,
  link: ReportLink,
  isRunMessage: (messageId: string) => boolean,
): CardTable | null {
  return attachNear(cards, link, Object.keys(cards).filter(isRunMessage).reverse())
}

/** The same for cards that still wait for a message of their run. */
export function attachReportKeyToOrphanCards(
  cards: CardTable,
  link: ReportLink,
  runIds: readonly string[],
): CardTable | null {
  return attachNear(cards, link, runIds)
}

function attachNear(cards: CardTable, link: ReportLink, nearIds: readonly string[]): CardTable | null {
  if (findsBySource(link)) return attachToFirst(cards, link, Object.keys(cards))
  const attached = attachToFirst(cards, link, nearIds)
  return attached || link.pillars === undefined ? attached : attachToOnlyChart(cards, link, link.pillars)
}

function attachToFirst(cards: CardTable, link: ReportLink, ids: readonly string[]): CardTable | null {
  for (const id of ids) {
    for (const card of cards[id] ?? []) {
      const linked = attachReportOpenKey(card, link)
      if (linked) return withCard(cards, id, card, linked)
    }
  }
  return null
}

/** Only when exactly one chart fits: the report of one person must not open from another's chart. */
function attachToOnlyChart(cards: CardTable, link: ReportLink, pillars: string | null): CardTable | null {
  const [chart, ...others] = Object.entries(cards).flatMap(([id, list]) =>
    list.filter(card => isFreeChart(card, pillars)).map(card => ({ id, card })),
  )
  const linked = chart && others.length === 0 && attachReportOpenKey(chart.card, link)
  return linked ? withCard(cards, chart.id, chart.card, linked) : null
}

function isFreeChart({ kind, payload }: ChatCard, pillars: string | null): boolean {
  if (kind !== 'bazi' || asPlainObject(payload)?.reportOpenKey) return false
  return pillars === null || pillarsKey(payload) === pillars
}

const withCard = (cards: CardTable, id: string, old: ChatCard, card: ChatCard): CardTable => ({
  ...cards,
  [id]: (cards[id] ?? []).map(entry => (entry === old ? card : entry)),
})
