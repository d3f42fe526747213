import type { MingshuReportRequest } from '@/api/reportEndpoints.ts'
import { MINGSHU_PAGE_PATH } from '@/shared/pagePaths.ts'

/** How the page comes by its report. */
export type MingshuRequest =
  | { kind: 'artifact'; artifactId: string }
  | { kind: 'retrieve'; reportId: string }
  /** The server writes a new one. */
  | { kind: 'generate'; request: MingshuReportRequest }
  | { kind: 'fixture' }

type MingshuQuery = Partial<
  Record<'artifactId' | 'reportId' | 'subjectId' | 'conversationId' | 'intent' | 'name', string>
>

export function mingshuRequestFor(query: MingshuQuery): MingshuRequest {
  const { artifactId, reportId, subjectId, conversationId, intent } = query
  if (artifactId) return { kind: 'artifact', artifactId }
  if (reportId) return { kind: 'retrieve', reportId }
  if (!subjectId) return { kind: 'fixture' }
  return {
    kind: 'generate',
    request: { subjectId, ...(conversationId && { conversationId }), ...(intent && { intent }) },
  }
}

/** Where a written report is found again; null when the server gave it no id. */
export function writtenReportAddress(
  { artifactId, reportId }: { artifactId?: string; reportId?: string },
  { conversationId, name }: MingshuQuery,
): string | null {
  if (!artifactId && !reportId) return null
  const query = Object.entries({ artifactId, reportId: artifactId ? '' : reportId, conversationId, name })
  const given = query.flatMap(([key, value]): [string, string][] => (value ? [[key, value]] : []))
  return `${MINGSHU_PAGE_PATH}?${new URLSearchParams(given)}`
}
