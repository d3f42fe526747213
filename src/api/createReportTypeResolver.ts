import { parseReportAccess, type ReportType } from '@/shared/reports/reportTypes.ts'
import { apiClient } from './apiClient.ts'

export type ResolveReportType = (artifactId: string) => Promise<ReportType | null>

/** Tells the type of a report by its artifact id. What the server has told once is remembered. */
export function createReportTypeResolver(
  fetchArtifact: (artifactId: string) => Promise<unknown> = apiClient.getSkillArtifact,
): ResolveReportType {
  const known = new Map<string, ReportType>()
  return async artifactId => {
    const type = known.get(artifactId)
    if (type || !artifactId) return type ?? null
    try {
      const found = parseReportAccess(await fetchArtifact(artifactId))?.reportType
      if (found) known.set(artifactId, found)
      return found ?? null
    } catch {
      return null
    }
  }
}
