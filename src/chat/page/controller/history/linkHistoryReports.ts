import { attachReportOpenKey, type ReportLink } from '@/chat/engine/cards/attachReportKey.ts'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { isDeliverableKind } from '@/chat/engine/cards/deliverables.ts'
import { reportOpenKeyFromPayload } from '@/chat/engine/cards/ReportOpenKey.ts'
import { recapCardId, recapCardKind, reportRecapCard } from '@/chat/engine/cards/reportRecapCard.ts'
import { summariesReplacedBy } from '@/chat/engine/cards/summariesReplacedBy.ts'
import { asPlainObject } from '@/shared/values.ts'

export interface PlacedCard {
  messageId: string
  card: ChatCard
  /** The call that brought it. */
  toolCallId: string
}

/**
 * Lets the chart or hexagram of a ritual open the report that was written from it; the other reports get recap
 * cards, which take the place of what their ritual had left. Takes and gives the cards in their order.
 */
export function linkHistoryReports(placed: readonly PlacedCard[]): PlacedCard[] {
  const cards = [...placed]
  for (const [at, report] of placed.entries()) {
    const link = reportLinkOf(report)
    if (!link) continue
    const cast = findCast(cards.slice(0, placed.length), link, at)
    if (cast) cards[cast.index] = cast.linked
    const recap = recapOf(report, link, cast !== null)
    if (recap && !cards.some(({ card }) => card.id === recap.id)) cards.push({ ...report, card: recap })
  }
  const isReplaced = summariesReplacedBy(placed.map(({ card }) => card))
  return cards.filter(({ card }) => !isReplaced(card))
}

function reportLinkOf({ card: { kind, payload }, toolCallId }: PlacedCard): ReportLink | null {
  const key = isDeliverableKind(kind) && kind !== 'guanxiang' && reportOpenKeyFromPayload(payload)
  if (!key) return null
  const questions = asPlainObject(payload)?.followupQuestions
  return {
    kind,
    key,
    sourceToolCallId: toolCallId,
    ...(Array.isArray(questions) && { followupQuestions: questions }),
  }
}

/** A hexagram or chart may stand anywhere when the report names it; else the nearest chart before counts. */
function findCast(cards: readonly PlacedCard[], link: ReportLink, reportAt: number) {
  if (link.kind !== 'guashu' && link.kind !== 'mingshu') return null
  const casts = cards.flatMap((placed, index) => {
    const card = attachReportOpenKey(placed.card, link)
    return card ? { index, linked: { ...placed, card } } : []
  })
  const cast = link.key.sourceArtifactId ? casts[0] : casts.findLast(({ index }) => index < reportAt)
  return cast ?? null
}

function recapOf({ card, toolCallId }: PlacedCard, link: ReportLink, isLinked: boolean): ChatCard | null {
  const { kind, key } = link
  const isShownAnew = kind === 'mingshu' && asPlainObject(card.payload)?.existingDeliverable === true
  if (isLinked && !isShownAnew) return null
  const recap = reportRecapCard(kind, card.payload, key, toolCallId)
  if (recap) return recap
  // Without a recap there is still a plain link to the report.
  if (kind !== 'guashu' && (kind !== 'mingshu' || isLinked || !key.artifactId)) return null
  return {
    id: recapCardId(kind, card.payload, key, toolCallId),
    kind: recapCardKind(kind),
    payload: { reportOpenKey: key },
    trailing: true,
  }
}
