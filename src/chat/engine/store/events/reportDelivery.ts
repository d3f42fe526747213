import { asPlainObject } from '@/shared/values.ts'
import { keepWhere } from '../../appendUnique.ts'
import {
  attachReportKeyToMessageCards,
  attachReportKeyToOrphanCards,
  type ReportLink,
} from '../../cards/attachReportKey.ts'
import { type ChatCard, changeCardLists } from '../../cards/ChatCard.ts'
import { cardIdentityKey } from '../../cards/cardIdentityKey.ts'
import { cardId } from '../../cards/cardIds.ts'
import { isExistingReport } from '../../cards/cardPredicates.ts'
import type { DeliverableKind } from '../../cards/deliverables.ts'
import { isCemingSummaryOf } from '../../cards/parseCemingSummary.ts'
import { pillarsKey } from '../../cards/pillarsKey.ts'
import { openedReportId, reportIdOf, reportOpenKeyFromPayload } from '../../cards/ReportOpenKey.ts'
import { recapCardKind, reportRecapCard } from '../../cards/reportRecapCard.ts'
import { findLastRunMessageId, hasMessageOfRun, isMessageOfRun } from '../../messages/runMessages.ts'
import { omitKeys } from '../../omitKeys.ts'
import { jobsOfReport } from '../../runs/PendingAsyncJob.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'
import { lastStagedId } from '../parts/stagedMessages.ts'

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
  { cards, ledger, roles, staged }: ChatStoreParts,
) {
  const allCards = () =>
    [get().messageCards, cards.orphanCardsByRun, cards.deferredReportCardsByRun].flatMap(table =>
      Object.values(table).flat(),
    )
  const isSameCard = (card: ChatCard) => (other: ChatCard) => cardIdentityKey(other) === cardIdentityKey(card)

  /** The message that the report hangs on, shown already or not. */
  function anchorOf(runId: string | undefined, hasJob: boolean): string | undefined {
    const { messages } = get().chat
    const anchorId = lastStagedId(staged, runId) ?? findLastRunMessageId(messages, runId)
    // A job may outlive what its run has said.
    return anchorId ?? (hasJob || runId === undefined ? messages.at(-1)?.id : undefined)
  }

  /** Lets a card that is there already open the report. */
  function linkToMessageCard(link: ReportLink, runIds: readonly string[]): boolean {
    const isRunMessage = (messageId: string) => {
      const message = get().chat.messages.find(({ id }) => id === messageId) ?? staged.get(messageId)?.message
      const marks = message ?? { id: cards.orphanRunOf(messageId) ?? '' }
      return runIds.length === 0 || runIds.some(runId => isMessageOfRun(marks, runId))
    }
    const messageCards = attachReportKeyToMessageCards(get().messageCards, link, isRunMessage)
    if (messageCards) patch({ messageCards })
    return messageCards !== null
  }

  function linkToOrphanCard(link: ReportLink, runIds: readonly string[]): boolean {
    const orphans = attachReportKeyToOrphanCards(
      cards.orphanCardsByRun,
      link,
      runIds.length > 0 ? runIds : [''],
    )
    if (orphans) cards.setOrphanCards(orphans)
    return orphans !== null
  }

  function placeRecap(recap: ChatCard, { runId, hasJob, isRitualRun, anchorId }: Place) {
    const isSpeaking = hasMessageOfRun(get().chat.messages, runId)
    if (runId !== undefined && (isRitualRun || (!hasJob && isSpeaking))) {
      if (!isRitualRun || !cards.isReportPlaced(runId, recap)) cards.placeForRun(runId, recap)
    } else if (anchorId) {
      cards.addToMessage(anchorId, [recap], ({ id }) => id)
    } else {
      cards.addOrphan(runId, recap)
    }
  }

  /** Whatever shows the report opens it: a card that is there already, or a recap of its own. */
  function makeOpenable({ kind, result, toolCallId }: ReportResult, place: Place) {
    const key = reportOpenKeyFromPayload(result)
    if (!key) return
    const { reportRecap, followupQuestions } = asPlainObject(result) ?? {}
    const isExisting = isExistingReport({ kind, payload: result })
    const opensIt = ({ kind: cardKind, payload }: ChatCard) =>
      cardKind === recapCardKind(kind) && openedReportId(payload) === reportIdOf(key)
    if (!isExisting && allCards().some(opensIt)) return

    const castIds = new Set([key.sourceArtifactId])
    patch({
      messageCards: changeCardLists(get().messageCards, list =>
        keepWhere(list, ({ payload }) => !isCemingSummaryOf(payload, castIds)),
      ),
    })
    const landingRunId = kind === 'mingshu' ? roles.landingRunOf(place.runId) : undefined
    const runIds = [place.runId, landingRunId].filter(id => id !== undefined)
    const link: ReportLink = {
      kind,
      key,
      sourceToolCallId: toolCallId,
      followupQuestions: Array.isArray(followupQuestions) ? followupQuestions : undefined,
      pillars: kind === 'mingshu' ? pillarsKey(reportRecap) : undefined,
    }
    const isLinked = linkToMessageCard(link, runIds) || linkToOrphanCard(link, runIds)
    const recap = reportRecapCard(kind, result, key, toolCallId)
    if (recap && (isExisting || !isLinked) && !allCards().some(isSameCard(recap))) placeRecap(recap, place)
  }

  /** The report's own card isn't drawn for most kinds, but tells that the message brought it. */
  function placeReport(
    { kind, result, toolCallId }: ReportResult,
    { runId, hasJob, isRitualRun, anchorId }: Place,
  ) {
    const report: ChatCard = { id: cardId(kind, toolCallId), kind, payload: result }
    const trailing: ChatCard = { ...report, trailing: true }
    if (Object.values(get().messageCards).flat().some(isSameCard(report))) return
    if (runId !== undefined && isRitualRun) cards.placeForRun(runId, trailing)
    else if (anchorId) cards.addToMessage(anchorId, [trailing], cardIdentityKey)
    // Without a job the run itself will speak: the report then stands before its words.
    else cards.addOrphan(runId, runId !== undefined && !hasJob ? report : trailing)
  }

  return function deliverReport(delivered: ReportResult) {
    const { kind, jobId } = delivered
    const { pendingAsyncJobs: jobs, ritualReportRunIds } = get()
    const job = jobId ? jobs[jobId] : undefined
    const runId = job?.runId ?? delivered.runId
    const place: Place = {
      runId,
      hasJob: job !== undefined,
      isRitualRun: runId !== undefined && ritualReportRunIds.has(runId),
      anchorId: anchorOf(runId, job !== undefined),
    }
    patch({
      pendingAsyncJobs: omitKeys(jobs, [...(jobId ? [jobId] : []), ...jobsOfReport(jobs, kind, runId)]),
    })
    placeReport(delivered, place)
    makeOpenable(delivered, place)
    ledger.noteReport()
  }
}

/** Where a report belongs. */
interface Place {
  runId: string | undefined
  hasJob: boolean
  isRitualRun: boolean
  anchorId: string | undefined
}
