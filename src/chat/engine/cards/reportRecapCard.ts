import { reportTable } from '@/shared/reports/reportTypes.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { ChatCard } from './ChatCard.ts'
import type { DeliverableKind } from './deliverables.ts'
import { type ReportOpenKey, reportIdOf } from './ReportOpenKey.ts'

/** The kind of card that shows a report in the chat: a hexagram or chart stands for its report. */
const RECAP_CARD_KINDS = reportTable(({ reportKind }, type) => [reportKind, type])

export const recapCardKind = (kind: DeliverableKind) => RECAP_CARD_KINDS[kind]

/**
 * The id of a report's recap card, live and in the history alike. A report that existed already is named
 * by the ritual that picked it: several results may deliver it again.
 */
export function recapCardId(
  kind: DeliverableKind,
  result: unknown,
  key: ReportOpenKey,
  toolCallId: string,
): string {
  const { existingDeliverable, ritualRunId } = asPlainObject(result) ?? {}
  const isPickedByRitual = existingDeliverable === true && typeof ritualRunId === 'string'
  const parts = [recapCardKind(kind), 'recap', isPickedByRitual ? ritualRunId : toolCallId, reportIdOf(key)]
  return parts.filter(part => part !== undefined).join('-')
}

/** The card that sums a report up and opens it; null for a result without a recap. */
export function reportRecapCard(
  kind: DeliverableKind,
  result: unknown,
  key: ReportOpenKey | null,
  toolCallId: string,
): ChatCard | null {
  const fields = asPlainObject(result)
  const recap = asPlainObject(fields?.reportRecap)
  if (!key || !recap) return null
  const { followupQuestions } = fields ?? {}
  return {
    id: recapCardId(kind, result, key, toolCallId),
    kind: recapCardKind(kind),
    payload: {
      ...recap,
      reportOpenKey: key,
      sourceToolCallId: toolCallId,
      ...(Array.isArray(followupQuestions) && { followupQuestions }),
    },
    trailing: true,
  }
}
