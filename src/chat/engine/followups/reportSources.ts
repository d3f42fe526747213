import { registerPersonalData } from '@/state/logout.ts'

export interface ReportSource {
  spaceId: string
  conversationId: string
  agentInstanceId?: string
}

/** The conversation that a report was opened from, by artifact id: questions about it go back there. */
const sources = new Map<string, ReportSource>()

export function rememberReportSource(
  artifactId: string | undefined,
  source: Partial<ReportSource> | null | undefined,
) {
  const { spaceId, conversationId, agentInstanceId } = source ?? {}
  if (!artifactId || !spaceId || !conversationId) return
  sources.set(artifactId, { spaceId, conversationId, ...(agentInstanceId && { agentInstanceId }) })
}

export const reportSourceFor = (artifactId: string | undefined) => sources.get(artifactId ?? '')

registerPersonalData(() => sources.clear())
