import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import {
  type ReportOpenKey,
  reportOpenKeyFromPayload,
  reportOpenKeyOf,
} from '@/chat/engine/cards/ReportOpenKey.ts'
import { isReportType, REPORT_NAMES, type ReportType } from '@/shared/reports/reportTypes.ts'
import type { CardContent } from './readCardContent.ts'
import { artifactReportQuery, buildReportQuery, hepanReportQuery, zeshiReportQuery } from './reportQueries.ts'

/** The report that a card opens; a face or palm reading is its own card. */
export const cardReportKey = ({ kind, payload }: ChatCard) =>
  (kind === 'guanxiang' ? reportOpenKeyFromPayload(payload) : null) ?? reportOpenKeyOf(payload)

export interface ChatAddress {
  conversationId?: string
  workspaceId?: string
}

interface OpenedReport extends ChatAddress {
  key: ReportOpenKey
  content: CardContent
}

const byArtifact = ({ key, conversationId }: OpenedReport) => artifactReportQuery(key, conversationId)

const QUERIES: Readonly<Record<ReportType, (report: OpenedReport) => string | null>> = {
  // Without its chart a card names no person that the report could be found by.
  bazi: ({ key, content, conversationId }) =>
    content.kind === 'chart' || key.artifactId ? buildReportQuery(key, conversationId) : null,
  liuyao: byArtifact,
  hepan({ key: { artifactId }, content, conversationId }) {
    if (content.kind !== 'match') return null
    const { aName, bName } = content.data
    return hepanReportQuery({ artifactId, aN: aName, bN: bName }, conversationId)
  },
  zeshi: ({ key: { artifactId, sourceArtifactId }, conversationId, workspaceId }) =>
    artifactId ? zeshiReportQuery({ artifactId, sourceArtifactId, conversationId, workspaceId }) : null,
  ceming: byArtifact,
  guanxiang: ({ key: { artifactId }, conversationId }) => artifactReportQuery({ artifactId }, conversationId),
}

/** Where a tap on the card leads; null when its report can't be found by what is known. */
export function reportAddress(card: ChatCard, content: CardContent, place: ChatAddress): string | null {
  const { kind } = card
  const key = cardReportKey(card)
  if (!isReportType(kind) || !key) return null
  const query = QUERIES[kind]({ key, content, ...place })
  return query && `${REPORT_NAMES[kind].pagePath}?${query}`
}
