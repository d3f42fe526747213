import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { reportOpenKeyFromPayload, reportOpenKeyOf } from '@/chat/engine/cards/ReportOpenKey.ts'
import {
  CEMING_PAGE_PATH,
  GUANXIANG_PAGE_PATH,
  GUASHU_PAGE_PATH,
  HEPAN_PAGE_PATH,
  MINGSHU_PAGE_PATH,
  ZESHI_PAGE_PATH,
} from '@/shared/pagePaths.ts'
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
  const key = cardReportKey(card)
  if (!key) return null
  const { conversationId, workspaceId } = place
  const { artifactId, sourceArtifactId, name } = key
  const at = (path: string, query: string | null) => query && `${path}?${query}`
  switch (card.kind) {
    case 'liuyao':
      return at(GUASHU_PAGE_PATH, artifactReportQuery(key, conversationId))
    case 'bazi':
      // Without its chart a card names no person that the report could be found by.
      if (content.kind !== 'chart' && !artifactId) return null
      return at(MINGSHU_PAGE_PATH, buildReportQuery(key, conversationId))
    case 'ceming':
      return at(CEMING_PAGE_PATH, artifactReportQuery({ artifactId, name }, conversationId))
    case 'hepan': {
      if (content.kind !== 'match') return null
      const { aName, bName } = content.data
      return at(HEPAN_PAGE_PATH, hepanReportQuery({ artifactId, aN: aName, bN: bName }, conversationId))
    }
    case 'zeshi':
      if (!artifactId) return null
      return at(
        ZESHI_PAGE_PATH,
        zeshiReportQuery({ artifactId, sourceArtifactId, conversationId, workspaceId }),
      )
    case 'guanxiang':
      return at(GUANXIANG_PAGE_PATH, artifactReportQuery({ artifactId }, conversationId))
    default:
      return null
  }
}
