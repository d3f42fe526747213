import { isText } from '@/shared/isText.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'

/** How a card opens its report page; at least one of artifact, report and subject is known. */
export interface ReportOpenKey {
  artifactId?: string
  /** Names the report when no artifact is known. */
  reportId?: string
  subjectId?: string
  /** The hexagram or chart that the report was written from. */
  sourceArtifactId?: string
  /** Whose report it is. */
  name?: string
  locked?: true
}

export function reportOpenKeyFromPayload(payload: unknown): ReportOpenKey | null {
  const deliverable = asPlainObject(asPlainObject(payload)?.deliverable)
  if (!deliverable) return null
  const key: ReportOpenKey = {
    ...filledText(deliverable, 'artifactId', 'artifactId'),
    ...filledText(deliverable, 'reportId', 'reportId'),
    ...filledText(deliverable, 'subjectId', 'subjectId'),
    ...filledText(deliverable, 'sourceArtifactId', 'sourceArtifactId'),
    ...filledText(deliverable, 'subjectLabel', 'name'),
    ...(deliverable.locked === true && { locked: true }),
  }
  return reportIdOf(key) ? key : null
}

function filledText(source: PlainObject, field: string, as: keyof ReportOpenKey) {
  const value = source[field]
  return isText(value) ? { [as]: value } : {}
}

/** The id under which cards of the same report recognise each other. */
export function reportIdOf({ artifactId, reportId, subjectId }: ReportOpenKey): string | undefined {
  return artifactId ?? reportId ?? subjectId
}

/** The key that a card already holds; only the chat itself writes it there. */
export function reportOpenKeyOf(payload: unknown): ReportOpenKey | undefined {
  return (asPlainObject(asPlainObject(payload)?.reportOpenKey) as ReportOpenKey | null) ?? undefined
}

/** The report that a card opens. */
export function openedReportId(payload: unknown): string | undefined {
  const key = reportOpenKeyOf(payload)
  return key && reportIdOf(key)
}

/** The payload with its report unlocked; null when it holds no locked report of this artifact. */
export function unlockReportPayload(payload: unknown, artifactId: string): PlainObject | null {
  const fields = asPlainObject(payload)
  if (!fields || !artifactId) return null
  for (const name of ['reportOpenKey', 'deliverable']) {
    const report = asPlainObject(fields[name])
    if (report?.artifactId === artifactId && report.locked === true) {
      return { ...fields, [name]: { ...report, locked: false } }
    }
  }
  return null
}
