import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { reportOpenKeyFromPayload, reportOpenKeyOf } from '@/chat/engine/cards/ReportOpenKey.ts'
import { reportPagePathFor } from '@/shared/reports/reportListItems.ts'
import type { CardContent } from './readCardContent.ts'
import { artifactReportQuery, buildReportQuery, hepanReportQuery, zeshiReportQuery } from './reportQueries.ts'

/** The report that a card opens; a face or palm reading is its own card. */
export const cardReportKey = ({ kind, payload }: ChatCard) =>
  (kind === 'guanxiang' ? reportOpenKeyFromPayload(payload) : null) ?? reportOpenKeyOf(payload)

export interface ChatAddress {
  conversationId?: string
  workspaceId?: string
}

/** Where a tap on the card leads; null when its report can't be found by what is known. */
export function reportAddress(card: ChatCard, content: CardContent, place: ChatAddress): string | null {
  const path = reportPagePathFor(`skill.${card.kind}`)
  const query = reportQuery(card, content, place)
  return path && query && `${path}?${query}`
}

function reportQuery(card: ChatCard, content: CardContent, { conversationId, workspaceId }: ChatAddress) {
  const key = cardReportKey(card)
  if (!key) return null
  const { artifactId, sourceArtifactId } = key
  switch (card.kind) {
    case 'bazi':
      // Without its chart a card names no person that the report could be found by.
      return content.kind === 'chart' || artifactId ? buildReportQuery(key, conversationId) : null
    case 'hepan': {
      if (content.kind !== 'match') return null
      const { aName, bName } = content.data
      return hepanReportQuery({ artifactId, aN: aName, bN: bName }, conversationId)
    }
    case 'zeshi':
      return artifactId
        ? zeshiReportQuery({ artifactId, sourceArtifactId, conversationId, workspaceId })
        : null
    case 'guanxiang':
      return artifactReportQuery({ artifactId }, conversationId)
    default:
      return artifactReportQuery(key, conversationId)
  }
}
