interface ReportRef {
  artifactId?: string
  name?: string
}

/** Opens a report page from the chat; null without a report. */
export function artifactReportQuery({ artifactId, name }: ReportRef, conversationId?: string): string | null {
  return artifactId ? queryOf({ artifactId, conversationId, name }) : null
}

interface ChartReportRef extends ReportRef {
  reportId?: string
  subjectId?: string
}

/** A birth report can also be found by its own id, or by the person. */
export function buildReportQuery(
  { artifactId, reportId, subjectId, name }: ChartReportRef,
  conversationId?: string,
): string | null {
  const id = artifactId ? { artifactId } : reportId ? { reportId } : subjectId ? { subjectId } : null
  return id && queryOf({ ...id, conversationId, name })
}

/** What is unknown is left out. */
const queryOf = (parts: Record<string, string | undefined>) =>
  Object.entries(parts)
    .flatMap(([key, value]) => (value ? `${key}=${encodeURIComponent(value)}` : []))
    .join('&')

interface HepanReportRef {
  artifactId?: string
  /** The two persons. */
  aN: string
  bN: string
}

export const hepanReportQuery = ({ artifactId, ...names }: HepanReportRef, conversationId?: string) =>
  artifactId ? queryOf({ artifactId, conversationId, ...names }) : null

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
