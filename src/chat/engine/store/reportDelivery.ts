/*
 * Turns one delivered result into cards and decides where they go. It first finds the run and a
 * message to hang on, and drops the jobs that this result fulfils. Then it tries to attach the
 * report's key to a card that exists, and places the report and, where needed, a recap. The state
 * is read again between these steps, because each may have changed the card tables. Cards without
 * a message or a waiting place end up among the orphans.
 */
import { asPlainObject } from '@/shared/values.ts'
import {
  attachReportKeyToMessageCards,
  attachReportKeyToOrphanCards,
  type ReportLink,
} from '../cards/attachReportKey.ts'
import type { CardTable, ChatCard } from '../cards/ChatCard.ts'
import { cardIdentityKey } from '../cards/cardIdentityKey.ts'
import { cardId } from '../cards/cardIds.ts'
import type { DeliverableKind } from '../cards/deliverables.ts'
import { pillarsKey } from '../cards/pillarsKey.ts'
import { reportOpenKeyFromPayload } from '../cards/ReportOpenKey.ts'
import { reportRecapCard } from '../cards/reportRecapCard.ts'
import { findLastRunMessageId, isMessageOfRun } from '../messages/runMessages.ts'
import { omitKeys } from '../omitKeys.ts'
import { jobsOfReport } from '../runs/PendingAsyncJob.ts'
import type { ChatStoreContext } from './ChatStoreContext.ts'
import type { ChatStoreParts } from './ChatStoreParts.ts'
import { lastStagedId } from './stagedMessages.ts'

/**
 * The runId counts only when jobId names no pending job; otherwise the run of that job wins.
 */
interface ReportResult {
  kind: DeliverableKind
  result: unknown
  toolCallId: string
  /** The job that wrote it, when it was announced. */
  jobId?: string
  runId?: string
}

/**
 * Shows a finished report once. The chart or hexagram that the user already sees opens it, else a recap
 * card does; the report itself is kept below a message too. What belongs to a ritual waits for its run.
 */
export function createReportDelivery(
  { get, patch }: ChatStoreContext,
  { cards, roles, staged }: ChatStoreParts,
) {
  // Compares identity keys instead of ids, since a card id contains the tool call: a report
  // delivered by t1 and again by t2 has two ids but is one card.
  const isIn = (table: CardTable, card: ChatCard) =>
    Object.values(table)
      .flat()
      .some(other => cardIdentityKey(other) === cardIdentityKey(card))

  /** The message that the report hangs on, shown already or not. */
  function anchorOf(runId: string | undefined, hasJob: boolean): string | undefined {
    const { messages } = get().chat
    const anchorId = lastStagedId(staged, runId) ?? findLastRunMessageId(messages, runId)
    // A job may outlive what its run has said.
    return anchorId ?? (hasJob || runId === undefined ? messages.at(-1)?.id : undefined)
  }

  /** Lets a card that is there already open the report. */
  function linkToExistingCard(link: ReportLink, runIds: readonly string[]): boolean {
    const isRunMessage = (messageId: string) => {
      const message = get().chat.messages.find(({ id }) => id === messageId) ?? staged.get(messageId)?.message
      // A card may hang on an id that is neither shown nor staged; the run of its orphan entry
      // then stands in for the message.
      const marks = message ?? { id: cards.orphanRunOf(messageId) ?? '' }
      return runIds.length === 0 || runIds.some(runId => isMessageOfRun(marks, runId))
    }
    const messageCards = attachReportKeyToMessageCards(get().messageCards, link, isRunMessage)
    if (messageCards) patch({ messageCards })
    return messageCards !== null
  }

  function linkToOrphanCard(link: ReportLink, runIds: readonly string[]): boolean {
    const orphans = attachReportKeyToOrphanCards(cards.orphans, link, runIds.length > 0 ? runIds : [''])
    if (orphans) cards.setOrphans(orphans)
    return orphans !== null
  }

  // A ritual's recap is kept for its run, unless that run has it already. So is the recap of a run
  // that has spoken and has no job; the others go to the anchor message or, without one, to the
  // orphans.
  function placeRecap(recap: ChatCard, { runId, hasJob, isRitualRun, anchorId }: Place) {
    const hasMessages = get().chat.messages.some(
      message => runId !== undefined && isMessageOfRun(message, runId),
    )
    if (runId !== undefined && (isRitualRun || (!hasJob && hasMessages))) {
      if (!isRitualRun || !cards.isReportPlaced(runId, recap)) cards.placeForRun(runId, recap)
    } else if (anchorId) {
      cards.addToMessage(anchorId, [recap], ({ id }) => id)
    } else {
      cards.addOrphan(runId, recap)
    }
  }

  return function deliverReport({ kind, result, toolCallId, jobId, runId: namedRunId }: ReportResult) {
    const { pendingAsyncJobs: jobs, ritualReportRunIds } = get()
    const job = jobId ? jobs[jobId] : undefined
    const runId = job?.runId ?? namedRunId
    const anchorId = anchorOf(runId, job !== undefined)
    const isRitualRun = runId !== undefined && ritualReportRunIds.has(runId)
    // The job was read before the patch below removes it, so hasJob stays true for the rest of
    // this delivery.
    const place: Place = { runId, hasJob: job !== undefined, isRitualRun, anchorId }
    patch({
      pendingAsyncJobs: omitKeys(jobs, [...(jobId ? [jobId] : []), ...jobsOfReport(jobs, kind, runId)]),
    })

    const report: ChatCard = { id: cardId(kind, toolCallId), kind, payload: result, trailing: true }
    // Must be asked before the report is placed; afterwards the report would find itself in the
    // table.
    const isReportNew = !isIn(get().messageCards, report)
    const { reportRecap, existingDeliverable, followupQuestions } = asPlainObject(result) ?? {}
    const key = reportOpenKeyFromPayload(result)
    const landingRunId = kind === 'mingshu' ? roles.landingRunOf(runId) : undefined
    // Only a 'mingshu' report also searches the run where its ritual was started, as its chart may
    // hang there.
    const runIds = [runId, landingRunId].filter(id => id !== undefined)
    const link = key && {
      kind,
      key,
      sourceToolCallId: toolCallId,
      followupQuestions: Array.isArray(followupQuestions) ? followupQuestions : undefined,
      pillars: kind === 'mingshu' ? pillarsKey(reportRecap) : undefined,
    }

    const isLinked = link !== null && linkToExistingCard(link, runIds)
    if (isReportNew && isRitualRun) cards.placeForRun(runId, report)
    else if (isReportNew && anchorId) cards.addToMessage(anchorId, [report], cardIdentityKey)
    // The orphans are tried only when no message card took the link.
    const isLinkedAtAll = isLinked || (link !== null && linkToOrphanCard(link, runIds))

    const recap = reportRecapCard(kind, result, key, toolCallId)
    const isExisting = (kind === 'mingshu' || kind === 'ceming') && existingDeliverable === true
    // The deferred and orphaned cards count too, otherwise a second delivery would add another
    // recap while the first still waits.
    const isRecapNew =
      recap && ![get().messageCards, cards.orphans, cards.deferred].some(table => isIn(table, recap))
    // An existing 'mingshu' or 'ceming' deliverable gets its recap even if a card was linked.
    if (isRecapNew && (isExisting || !isLinkedAtAll)) placeRecap(recap, place)

    if (isReportNew && !isRitualRun && !anchorId) {
      // Without a job the run itself will speak: the report then stands before its words.
      const { trailing: _, ...leading } = report
      cards.addOrphan(runId, runId !== undefined && !job ? leading : report)
    }
  }
}

/**
 * Worked out once per delivery, so that the recap is placed by the same facts as the report.
 */
interface Place {
  runId: string | undefined
  hasJob: boolean
  isRitualRun: boolean
  anchorId: string | undefined
}
