import { newClientId } from '@/shared/clientId.ts'
import type { ReportAccessStatus, ReportType } from '@/shared/reports/reportTypes.ts'
import { nowTime } from '../core/sampleTime.ts'

export interface StoredReport {
  artifactId: string
  reportId?: string
  reportType: ReportType
  /** The person it is about; null when it belongs to nobody in particular. */
  subjectId: string | null
  subjectLabel?: string
  generatedAt: string
  status: 'active' | 'superseded'
  access: ReportAccessStatus
  recomputed: unknown
  bodyKind?: string
  body: unknown
  /** The chart, hexagram or result that the chat's card shows. */
  recap?: unknown
  cardSummary?: string
  /** The cast that the report was made from. */
  sourceArtifactId?: string
  conversationId: string
  /** The pictures that a face or palm was read from. */
  photos?: { slot: string; side: string; path: string }[]
}

export interface ReportFrame {
  conversationId: string
  generatedAt?: string
  status?: StoredReport['status']
  access?: ReportAccessStatus
  subjectId?: string | null
  subjectLabel?: string
}

export const framed = ({ conversationId, ...frame }: ReportFrame) => ({
  artifactId: `art-${newClientId()}`,
  generatedAt: nowTime(),
  status: 'active' as const,
  access: 'unlocked' as const,
  subjectId: null,
  conversationId,
  ...frame,
})
