import { registerPersonalData } from '@/state/logout.ts'
import type { ChatBinding } from '../ChatBinding.ts'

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

const missingIds = new Set<string>()

/** The server no longer knows the conversation: nothing leads back there. */
export const noteMissingConversation = (conversationId: string) => void missingIds.add(conversationId)

/** Where questions about a report are asked. Without such a place they stay where the user is. */
export function reportBinding(artifactId: string | undefined): ChatBinding | null {
  const source = reportSourceFor(artifactId)
  if (!source?.agentInstanceId || missingIds.has(source.conversationId)) return null
  const { spaceId, conversationId, agentInstanceId } = source
  return { workspaceId: spaceId, conversationId, agentInstanceId }
}

registerPersonalData(() => {
  sources.clear()
  missingIds.clear()
})
