import type { ChatCard } from './ChatCard.ts'
import { isCemingSummaryOf } from './parseCemingSummary.ts'
import { reportOpenKeyFromPayload } from './ReportOpenKey.ts'

/** Tells which cards only stand in for one of these reports. */
export function summariesReplacedBy(cards: readonly ChatCard[]): (card: ChatCard) => boolean {
  const castIds = new Set(
    cards.flatMap(({ payload }) => reportOpenKeyFromPayload(payload)?.sourceArtifactId ?? []),
  )
  return ({ payload }) => isCemingSummaryOf(payload, castIds)
}
