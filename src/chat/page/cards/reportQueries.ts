interface ReportRef {
  artifactId?: string
  name?: string
}

/** Opens a report page from the chat; null without a report. */
export function artifactReportQuery({ artifactId, name }: ReportRef, conversationId?: string): string | null {
  if (!artifactId) return null
  const parts = { artifactId, conversationId, name }
  return Object.entries(parts)
    .flatMap(([key, value]) => (value ? `${key}=${encodeURIComponent(value)}` : []))
    .join('&')
}

interface ZeshiReportRef {
  artifactId: string
  sourceArtifactId?: string
  conversationId?: string
  workspaceId?: string
}

export function zeshiReportQuery({
  artifactId,
  sourceArtifactId,
  conversationId,
  workspaceId,
}: ZeshiReportRef): string {
  const optional = Object.entries({ sourceArtifactId, conversationId, workspaceId })
  return new URLSearchParams([
    ['artifactId', artifactId],
    ...optional.flatMap(([key, value]): [string, string][] => (value ? [[key, value]] : [])),
  ]).toString()
}
