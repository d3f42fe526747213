/*
 * Handles the end of a tool call. A skipped result takes away its inline card and its job, and
 * nothing else happens. Any other result first updates the inline card; then a report goes to
 * delivery, or a failure clears the job that was waited for. Charts and hexagrams found in the
 * data are also handed to `cards`, which places them for the run.
 */
import { asPlainObject } from '@/shared/values.ts'
import { keepWhere } from '../../appendUnique.ts'
import { isBaziChartData, liuyaoArtifactFromPayload } from '../../cards/artifacts.ts'
import { type ChatCard, changeCardLists } from '../../cards/ChatCard.ts'
import { cardId, pendingCardIdsFor } from '../../cards/cardIds.ts'
import { isFullscreenCard } from '../../cards/cardPredicates.ts'
import { type DeliverableKind, deliverableKindOf, reportTitleForKind } from '../../cards/deliverables.ts'
import { omitKeys } from '../../omitKeys.ts'
import { jobsOfReport } from '../../runs/PendingAsyncJob.ts'
import type { ChatStreamEventOf } from '../../stream/ChatStreamEvent.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'
import { withInlineCard, withoutInlineCard } from './inlineCards.ts'
import { createReportDelivery } from './reportDelivery.ts'

type ToolResult = ChatStreamEventOf<'tool_result'>

/** A tool has finished: its card says so, and charts, hexagrams and reports get cards of their own. */
export function toolResultEvent(context: ChatStoreContext, parts: ChatStoreParts) {
  const { clock, get, patch } = context
  const { cards, roles } = parts
  const deliverReport = createReportDelivery(context, parts)

  function showInlineCard(event: ToolResult, toolCallId: string, kind: DeliverableKind | null) {
    const { ok, data, error } = event
    const isOk = ok !== false
    const existing = get().inlineCards.find(card => card.id === toolCallId)
    // The kind read from the result wins over the one the card got when the tool was called.
    const cardKind = kind ?? existing?.kind ?? 'tool'
    patch(
      withInlineCard(get(), {
        id: toolCallId,
        kind: cardKind,
        title: existing?.title ?? (kind ? reportTitleForKind(kind) : '术法结果'),
        description: isOk ? '结果已生成' : error || '工具返回失败',
        status: isOk ? 'done' : 'error',
        payload: isOk ? data : error,
        canFullscreen: isOk && isFullscreenCard(cardKind, data),
        runId: event.runId ?? existing?.runId ?? get().chat.activeRunId ?? undefined,
      }),
    )
  }

  // Ends the wait for a report that failed. With an id, that job and its placeholder cards go.
  // Without one, the jobs of both report kinds found for the run go, and the message cards stay as
  // they are.
  function forgetFailedJob({ id, runId: namedRunId }: ToolResult) {
    const { pendingAsyncJobs: jobs, messageCards } = get()
    // The run stored with the job comes before the one the event names. It is read before the job
    // is removed below.
    const runId = (id ? jobs[id]?.runId : undefined) ?? namedRunId
    const failed = id
      ? [id]
      : [...jobsOfReport(jobs, 'mingshu', runId), ...jobsOfReport(jobs, 'guashu', runId)]
    patch({ pendingAsyncJobs: omitKeys(jobs, failed) })
    if (runId) roles.release(new Set([runId]))
    if (!id) return
    const placeholderIds = pendingCardIdsFor(id)
    const isReal = (card: ChatCard) => !placeholderIds.includes(card.id)
    patch({ messageCards: changeCardLists(messageCards, list => keepWhere(list, isReal)) })
  }

  return (event: ToolResult) => {
    const { ok, data } = event
    // The made-up id serves the cards alone: delivery and `forgetFailedJob` get the event's own
    // id, so they can tell that none was sent.
    const toolCallId = event.id || `tool-result-${clock.now()}`
    if (asPlainObject(data)?.status === 'skipped') {
      patch({
        ...withoutInlineCard(get(), toolCallId),
        pendingAsyncJobs: omitKeys(get().pendingAsyncJobs, [toolCallId]),
      })
      return
    }
    // A result that doesn't mention `ok` counts as a success; just an explicit `false` is a
    // failure.
    const isOk = ok !== false
    const kind = isOk ? deliverableKindOf(data) : null
    const chart = isOk ? chartCardOf(data, toolCallId) : null
    const runId = event.runId ?? get().chat.activeRunId ?? undefined

    // The chart's card below is added to a fresh `get()`, since a state read before this call
    // would undo the update.
    showInlineCard(event, toolCallId, kind)
    if (chart) {
      patch(
        withInlineCard(get(), {
          ...chart,
          title: '生辰报告 · 四柱',
          status: 'done',
          canFullscreen: false,
          ...(runId && { runId }),
        }),
      )
    }
    if (!isOk) forgetFailedJob(event)
    else if (kind) deliverReport({ kind, result: data, toolCallId, jobId: event.id, runId })

    if (chart) cards.addOrphan(runId, chart)
    const hexagram = isOk ? liuyaoArtifactFromPayload(data) : null
    if (hexagram) {
      cards.addOrphan(runId, { id: cardId('liuyao', toolCallId), kind: 'liuyao', payload: hexagram })
    }
  }
}

/**
 * Gives null when the result has no artifact or its chart isn't valid, so callers can pass in any
 * tool's data.
 */
function chartCardOf(result: unknown, toolCallId: string): ChatCard | null {
  const { chart, artifactId } = asPlainObject(asPlainObject(result)?.artifact) ?? {}
  if (!isBaziChartData(chart)) return null
  const payload = artifactId ? { ...chart, artifactId } : chart
  // The id follows from the tool call, so the same result told twice yields the same card id.
  return { id: cardId('bazi-chart', toolCallId), kind: 'bazi', payload }
}
