/*
 * Builds the calls for a user's stored reports, for having a new one written and for opening a
 * shared one, on top of the get and post handed in. Ids and share tokens go through path, so a
 * slash in one stays inside its segment. The answer types are only declared: nothing here checks
 * them, and the list alone is put through parseReportPage. No state is kept between calls.
 */
import { parseReportPage } from '@/shared/reports/parseReportPage.ts'
import type { ReportAccess } from '@/shared/reports/reportTypes.ts'
import type { ApiCalls } from './apiCalls.ts'
import { type PageOptions, pageQuery, path } from './requestParts.ts'

/** A stored report. The chart and the text depend on its kind; the report pages read them. */
export interface ReportArtifact {
  artifactId: string
  reportId?: string
  skillName: string
  artifactKind: string
  locked: boolean
  reportAccess?: ReportAccess
  generatedAt: string
  engineVersion?: string
  subjectLabel?: string
  recomputed?: unknown
  body?: unknown
  safety?: unknown
  source?: { spaceId?: string; conversationId?: string; agentInstanceId?: string }
  result?: unknown
}

export interface MingshuReportRequest {
  subjectId: string
  conversationId?: string
  intent?: string
}

export interface MingshuReportAnswer {
  richChart: unknown
  report: unknown
  safety?: unknown
  source?: { engineVersion?: string }
  generatedAt?: string
  artifactId?: string
  reportId?: string
  subjectLabel?: string
}

export interface SharedReportPreview {
  skill: string
  shareLabel: string
  chart: unknown
  preview: unknown
  hasMore: boolean
}

export interface SharedReportFull {
  skill: string
  shareLabel: string
  chart: unknown
  body: unknown
  bodyKind?: string
  artifactId?: string
  engineVersion?: string
  generatedAt?: string
}

export interface ReportPhoto {
  slot: string
  side: string
  url: string
}

/** The server writes the whole report while this request is open. */
export const GENERATE_TIMEOUT_MS = 180_000

export function reportEndpoints({ get, post }: ApiCalls) {
  return {
    // A pageSize counts only beside a page: { pageSize: 20 } sends an empty query and so asks for
    // the whole list, while { page: 2, pageSize: 20 } sends both.
    getMyReports: async (options?: PageOptions) =>
      parseReportPage(await get('/v1/me/reports', { query: pageQuery(options) })),
    getSkillArtifact: (artifactId: string) => get<ReportArtifact>(path`/v1/me/reports/${artifactId}`),
    getSkillArtifactPdfDownload: (artifactId: string) =>
      get<{ url: string; filename: string }>(path`/v1/me/reports/${artifactId}/pdf`),
    shareSkillArtifact: (artifactId: string) =>
      post<{ token: string; shareUrl: string }>(path`/v1/me/reports/${artifactId}/share`),
    getGuanxiangReportPhotos: ({ artifactId }: { artifactId: string }) =>
      get<{ photos: ReportPhoto[] }>(path`/v1/me/reports/${artifactId}/photos`),
    // An empty date is turned into undefined, but hour is passed on as it is, since 0 is an hour
    // of its own and the same test would lose it: { date: '', hour: 0 } becomes { date: undefined,
    // hour: 0 }.
    getZiweiHoroscope: (reportId: string, { date, hour }: { date?: string; hour?: number } = {}) =>
      get<unknown>(path`/v1/me/reports/${reportId}/ziwei-horoscope`, {
        query: { date: date || undefined, hour },
      }),

    // Gets 180 000 ms, three minutes; the other calls here leave the timeout to get and post.
    generateMingshuReport: (request: MingshuReportRequest) =>
      post<MingshuReportAnswer>('/v1/me/mingshu/reports', request, { timeoutMs: GENERATE_TIMEOUT_MS }),
    getMingshuReport: (reportId: string) =>
      get<MingshuReportAnswer>(path`/v1/me/mingshu/reports/${reportId}`),

    /** 410: the link has expired or was withdrawn. */
    getSharedReportPreview: (shareToken: string) =>
      get<SharedReportPreview>(path`/v1/shared-reports/${shareToken}`),
    getSharedReportFull: (shareToken: string) =>
      get<SharedReportFull>(path`/v1/shared-reports/${shareToken}/full`),
  }
}
