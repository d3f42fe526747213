/*
 * Sorts a request for the user's input into one of three ways: a ritual snapshot, a question for
 * the composer, or an inline card. They are tried in that order, and the first that fits ends the
 * handling. Replays differ for rituals, where only the id is noted, and unplacedIds remembers
 * between calls which cards came without a stream.
 */
import { optionalText } from '@/shared/looseFields.ts'
import { GUANXIANG_SKILL_ID } from '@/shared/reports/reportTypes.ts'
import { asPlainObject } from '@/shared/values.ts'
import {
  isAskInputTool,
  isLiuyaoCaptureQuestionTool,
  toolCardKind,
  toolCardTitle,
} from '../../cards/toolCardKind.ts'
import { findLastAvatarMessageId } from '../../messages/runMessages.ts'
import { parseRitualFullscreen, type RitualSnapshot } from '../../ritual/RitualSnapshot.ts'
import { shouldReplaceRitualSnapshot } from '../../ritual/ritualOrder.ts'
import type { ChatStreamEventOf } from '../../stream/ChatStreamEvent.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'
import { withMessageAppended } from '../parts/localMessages.ts'
import { lastStagedId } from '../parts/stagedMessages.ts'
import type { PendingAskInput } from '../pendingRequests.ts'
import { withInlineCard, withoutInlineCard } from './inlineCards.ts'
import type { ApplyOptions } from './StreamEventHandlers.ts'
import { photosOfTurn } from './toolCallEvent.ts'

type Request = ChatStreamEventOf<'interactive_request'>

/** The run waits for the user: a step of a ritual, an answer in the composer, or a card to confirm. */
export function interactiveRequestEvent(context: ChatStoreContext, parts: ChatStoreParts) {
  const { clock, get, patch } = context
  /** Cards that were asked for outside their run, which alone knows where they belong. */
  const unplacedIds = new Set<string>()

  function showRitual(snapshot: RitualSnapshot, runId: string | undefined) {
    if (parts.roles.isRitualOver(snapshot.runId)) {
      // The user has left, but its report may still be written.
      parts.roles.noteSnapshot(snapshot)
      patch({ ritualReportRunIds: parts.roles.ritualRunsWith(snapshot) })
      return
    }
    if (!shouldReplaceRitualSnapshot(get().activeRitual, snapshot)) return
    patch({ activeRitual: snapshot })
    if (snapshot.skillId !== GUANXIANG_SKILL_ID) return
    const photoFileIds = photosOfTurn(context, parts, runId).flatMap(({ fileId }) => fileId ?? [])
    // Photos without a file id are dropped above; if none remain, null overwrites any earlier
    // seed.
    patch({ pendingGuanxiangDivineSeed: photoFileIds.length > 0 ? { photoFileIds } : null })
  }

  function askInComposer(request: PendingAskInput) {
    // An answered question isn't opened again, but its inline card is removed and its lead-in is
    // still handled.
    const isAnswered = get().pickedChoices[request.toolUseId] !== undefined
    patch({
      ...withoutInlineCard(get(), request.toolUseId),
      ...(!isAnswered && { pendingAskInput: request }),
    })
    if (!request.leadIn) return
    // Asked again after a reload, it is still said only once: after what the run says before it.
    const leadIn = { id: `liuyao-leadin-${request.toolUseId}`, role: 'avatar', text: request.leadIn } as const
    patch(withMessageAppended(get(), { ...leadIn, createdAt: clock.now() }))
    const { messages } = get().chat
    // The lead-in moves to the end only when each later message belongs to the asking run. After
    // [lead-in, answer of run A], a question of run A gives [answer, lead-in]; one message of
    // another run or without a run keeps it in place.
    const later = messages.slice(messages.findIndex(({ id }) => id === leadIn.id) + 1)
    if (later.every(({ runId }) => runId && runId === request.runId))
      parts.local.operations.moveMessageToEnd(leadIn.id)
  }

  return (event: Request, { reconnect, streamKey }: ApplyOptions) => {
    const { toolId, requestPayload } = event
    const snapshot = parseRitualFullscreen(requestPayload)
    if (snapshot) {
      if (!reconnect) showRitual(snapshot, event.runId)
      else if (!parts.roles.isRitualOver(snapshot.runId)) patch({ replayedRitualId: snapshot.runId })
      return
    }
    // Without a tool use id the clock makes one up, so a repeat of such a request at another time
    // gets another card.
    const requestId = event.toolUseId || `interactive-${clock.now()}`
    const runId = event.runId ?? get().chat.activeRunId ?? undefined
    const question = inputRequestOf(event, requestId, runId)
    if (question) {
      askInComposer(question)
      return
    }
    // delete returns true only for a card that came without a stream. The stream's own request
    // then removes it, so it is added anew at the end of the list with a fresh anchor instead of
    // keeping the old one.
    if (streamKey && unplacedIds.delete(requestId)) patch(withoutInlineCard(get(), requestId))
    const existing = get().inlineCards.find(card => card.id === requestId)
    if (!streamKey && !existing) unplacedIds.add(requestId)
    // A card keeps its anchor; a new one prefers the last staged message, which isn't on the page
    // yet, to the last one shown.
    const anchorMessageId =
      existing?.anchorMessageId ??
      lastStagedId(parts.staged, runId) ??
      findLastAvatarMessageId(get().chat.messages, runId)
    patch(
      withInlineCard(get(), {
        id: requestId,
        kind: toolCardKind(toolId),
        title: existing?.title ?? toolCardTitle(toolId),
        description: '待你确认',
        status: 'running',
        payload: requestPayload,
        ...(anchorMessageId && { anchorMessageId }),
      }),
    )
  }
}

/**
 * Returns null for a request that isn't a question, which then becomes an inline card. The tool id
 * or the payload's type may mark it, and a payload that is no object is read as empty.
 */
function inputRequestOf(
  { toolId, requestPayload }: Request,
  toolUseId: string,
  runId: string | undefined,
): PendingAskInput | null {
  const payload = asPlainObject(requestPayload) ?? {}
  const type = optionalText(payload.type)
  const ofRun = runId ? { runId } : {}
  if (isLiuyaoCaptureQuestionTool(toolId) || isLiuyaoCaptureQuestionTool(type)) {
    return {
      toolUseId,
      hint: '写下你要问的那件事，发给老师',
      placeholder: '在这里写下你要问的那件事…',
      responseKey: 'question',
      ritualMinggua: true,
      leadIn: optionalText(payload.leadIn),
      ...ofRun,
    }
  }
  if (!isAskInputTool(toolId) && type !== 'ask_input') return null
  return {
    toolUseId,
    hint: optionalText(payload.hint) || '请输入',
    placeholder: optionalText(payload.placeholder),
    responseKey: 'text',
    ...ofRun,
  }
}
