/*
 * Hands each known stream event to the handler of its type, with shared bookkeeping before and
 * after. Sessions and block digests are noted first, since handlers read them from the ledger; a
 * replayed question is followed last, since that reads what the handler has stored.
 */
import type { ChatStreamEvent, ChatStreamEventType } from '../../stream/ChatStreamEvent.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'
import { answerEvents } from './answerEvents.ts'
import { interactiveRequestEvent } from './interactiveRequestEvent.ts'
import { createReplayedQuestion } from './replayedQuestion.ts'
import { runEvents } from './runEvents.ts'
import type { ApplyOptions, StreamEventHandlers } from './StreamEventHandlers.ts'
import { sideEvents } from './sideEvents.ts'
import { toolCallEvent } from './toolCallEvent.ts'
import { toolPendingEvent } from './toolPendingEvent.ts'
import { toolResultEvent } from './toolResultEvent.ts'

/** With one of these a stream begins to tell its run. */
const OPENING_EVENTS: ReadonlySet<ChatStreamEventType> = new Set(['stream_negotiated', 'run_start', 'start'])

/** The one entrance for everything that chat streams bring, live or replayed. */
export function createApplyStreamEvent(context: ChatStoreContext, parts: ChatStoreParts) {
  const { ledger, singles } = parts
  const handlers: StreamEventHandlers = {
    ...answerEvents(context, parts),
    ...runEvents(context, parts),
    tool_call: toolCallEvent(context, parts),
    tool_result: toolResultEvent(context, parts),
    tool_pending: toolPendingEvent(context),
    interactive_request: interactiveRequestEvent(context, parts),
    ...sideEvents(context, parts),
  }

  const replayedQuestion = createReplayedQuestion(context)

  return function applyStreamEvent(event: ChatStreamEvent, options: ApplyOptions = {}) {
    const { type, runId, sessionId, blockDigest } = event
    const { reconnect, streamKey = '' } = options
    // A replay tells the run from its start, so the replay text, the question asked and the
    // digests noted for it are reset; a live opening resets nothing here.
    if (reconnect && OPENING_EVENTS.has(type)) {
      singles.beginReplay(streamKey)
      replayedQuestion.begin(streamKey)
      if (runId) ledger.forgetBlockDigests(runId)
    }
    // Noted before the type is checked, so an event of an unknown kind still counts with its
    // session and digest.
    ledger.noteSession(sessionId)
    if (blockDigest && runId) ledger.noteBlockDigest(runId, blockDigest)

    // The server may name kinds that this version doesn't know.
    if (!Object.hasOwn(handlers, type)) return
    const handle = handlers[type] as (event: ChatStreamEvent, options: ApplyOptions) => void
    handle(event, options)
    // An interactive_request must have set pendingAskInput by now, or follow would not record it
    // as asked.
    if (reconnect) replayedQuestion.follow(event, streamKey)
  }
}
