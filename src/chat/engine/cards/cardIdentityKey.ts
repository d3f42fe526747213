import { isText } from '@/shared/isText.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { ChatCard } from './ChatCard.ts'

/** Two report cards with the same key are the same card, wherever they came from. */
export function cardIdentityKey({ id, kind, payload }: Pick<ChatCard, 'id' | 'kind' | 'payload'>): string {
  const { deliverable, existingDeliverable, ritualRunId } = asPlainObject(payload) ?? {}
  const { artifactId, reportId } = asPlainObject(deliverable) ?? {}

  if ((kind === 'mingshu' || kind === 'ceming') && existingDeliverable === true) {
    const report = [artifactId, reportId].find(isText)
    // An existing report may be shown again by every ritual that picks it.
    return isText(ritualRunId) && report ? `${kind}:existing:${ritualRunId}:${report}` : id
  }
  if (isText(artifactId)) return `${kind}:${artifactId}`
  return kind === 'mingshu' && isText(reportId) ? `${kind}:report:${reportId}` : id
}
