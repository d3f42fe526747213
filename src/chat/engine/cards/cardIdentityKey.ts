import { asPlainObject } from '@/shared/values.ts'
import type { ChatCard } from './ChatCard.ts'

/** Two report cards with the same key are the same card, wherever they came from. */
export function cardIdentityKey({ id, kind, payload }: Pick<ChatCard, 'id' | 'kind' | 'payload'>): string {
  const { deliverable, existingDeliverable, ritualRunId } = asPlainObject(payload) ?? {}
  const { artifactId, reportId } = asPlainObject(deliverable) ?? {}

  if ((kind === 'mingshu' || kind === 'ceming') && existingDeliverable === true) {
    const report = textOr(artifactId) ?? textOr(reportId)
    // An existing report may be shown again by every ritual that picks it.
    return textOr(ritualRunId) && report ? `${kind}:existing:${ritualRunId}:${report}` : id
  }
  if (textOr(artifactId)) return `${kind}:${artifactId}`
  if (kind === 'mingshu' && textOr(reportId)) return `${kind}:report:${reportId}`
  return id
}

const textOr = (value: unknown) => (typeof value === 'string' && value !== '' ? value : undefined)
