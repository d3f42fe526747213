/*
 * Derives a comparison key for a card from the report ids in its payload, and falls back to the
 * card's own id when none is usable.
 */
import { isText } from '@/shared/isText.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { ChatCard } from './ChatCard.ts'
import { isExistingReport } from './cardPredicates.ts'

/** Two report cards with the same key are the same card, wherever they came from. */
export function cardIdentityKey(card: Pick<ChatCard, 'id' | 'kind' | 'payload'>): string {
  const { id, kind, payload } = card
  const { deliverable, ritualRunId } = asPlainObject(payload) ?? {}
  const { artifactId, reportId } = asPlainObject(deliverable) ?? {}

  // Checked before the plain artifact key, which would give one key to two rituals that picked the
  // same report.
  if (isExistingReport(card)) {
    const report = [artifactId, reportId].find(isText)
    return isText(ritualRunId) && report ? `${kind}:existing:${ritualRunId}:${report}` : id
  }
  if (isText(artifactId)) return `${kind}:${artifactId}`
  return kind === 'mingshu' && isText(reportId) ? `${kind}:report:${reportId}` : id
}
