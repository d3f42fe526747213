import { SERVICE_ERROR_TEXT } from '@/api/failures/describeRequestError.ts'
import { failureWords, plainWords } from '@/api/failures/failureWords.ts'
import { isAccountBannedError } from '@/api/failures/requestFailures.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { bannedNoticeText } from '@/chat/engine/messages/bannedNoticeText.ts'
import { quotaUpsellFromPrecheck } from '@/chat/engine/messages/quotaUpsell.ts'
import type { ChatStreamEvent, ChatStreamEventType } from '@/chat/engine/stream/ChatStreamEvent.ts'
import { parseStreamEvent } from '@/chat/engine/stream/parseStreamEvent.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { useLlmIoDebugStore } from '@/state/llmIoDebugStore.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { type CompletionTurn, completionRequest } from './chatStreamRequests.ts'
import type { OpenStreams } from './openStreams.ts'
import type { ReconcileRuns } from './reconcileRuns.ts'
import { finishLastMessage, type RunReplays } from './runReplays.ts'
import { createStreamRecovery } from './streamRecovery.ts'

const QUEUE_FULL_TEXT = '当前会话排队消息过多，请稍候再发。'

/** After one of these the next message needn't wait, although the stream still confirms what it said. */
const LAST_EVENTS: ReadonlySet<ChatStreamEventType> = new Set([
  'run_done',
  'done',
  'error',
  'interrupted',
  'intervention',
  'rejected',
])

/** They come before the answer: the master may still refuse the question. */
const OPENING_EVENTS: ReadonlySet<ChatStreamEventType> = new Set(['stream_negotiated', 'meta', 'run_start'])

/** A developer wants to see what the model is told. */
function showsModelInput(): boolean {
  const { llmIoDebugEnabled, llmDebugAvailable } = useLlmIoDebugStore.getState()
  return llmIoDebugEnabled && llmDebugAvailable
}

interface TurnStreamingNeeds {
  streams: OpenStreams
  replays: RunReplays
  reconcileRuns: ReconcileRuns
  /** The server may have begun with an answer before its stream was lost. */
  findAnswers: () => void
}

/** The server has the question, and its author wants to know what becomes of it. */
interface QuestionListener {
  /** The server has read it. */
  onBegun(): void
  /** The master won't answer it. */
  onRefused(): void
  /** The request for the answer has failed before he began. */
  onUnheard(error: unknown): void
}

/** Has the master answer a message of the user, and brings his answer into the chat. */
export function createTurnStreaming(
  context: ChatControllerContext,
  { streams, replays, reconcileRuns, findAnswers }: TurnStreamingNeeds,
) {
  const { apiConfig, chat, chatStream, login, notifier } = context
  const recover = createStreamRecovery(context, { replays, reconcileRuns, tellFailure })

  /** An error ends all answers in the chat: while another one is being written it is only said. */
  function tellFailure(text: string) {
    if (streams.isAnswering()) return notifier.toast(text)
    chat.getState().dispatch({ type: 'ERROR', error: text })
    tellErrorBesideNext()
  }

  /** What is said next would take an error away before anybody has read it. A card tells of missing credits. */
  function tellErrorBesideNext() {
    const { chat: conversation, clearError, hasMoreToShow } = chat.getState()
    const { error, errorCode, errorVars } = conversation
    const isAboutCredits = quotaUpsellFromPrecheck(errorCode, errorVars) !== null
    const isNextUnderway = streams.isAnswering() || context.isSending() || hasMoreToShow()
    if (error === undefined || isAboutCredits || !isNextUnderway) return
    clearError()
    notifier.toast(plainWords(error, SERVICE_ERROR_TEXT))
  }

  function applyEvent(event: ChatStreamEvent, mid: string) {
    const state = chat.getState()
    const { type, runId } = event
    if ((type === 'run_start' || type === 'meta' || type === 'start') && runId) streams.serve(mid, runId)
    if (type === 'run_start' || type === 'start' || type === 'rejected') state.clearUserQueued(mid)
    if (type === 'rejected') notifier.toast(plainWords(event.message, QUEUE_FULL_TEXT))
    else state.applyStreamEvent(event, { streamKey: mid })
  }

  function endStream(mid: string, isAnswered: boolean) {
    for (const runId of streams.remove(mid)) {
      if (isAnswered) reconcileRuns.addUnconfirmed(runId)
      else reconcileRuns.addLost(runId)
      if (reconcileRuns.isOpen(runId)) replays.open(runId, { key: `${runId}-reconcile` })
    }
    finishLastMessage(context, streams)
  }

  function breakStream(mid: string, error: unknown) {
    const errKind = error instanceof HttpError ? error.kind : undefined
    if (recover(streams.remove(mid), errKind)) return
    chat.getState().clearUserQueued(mid)
    if (isAccountBannedError(error)) {
      login.getState().setBannedNotice(bannedNoticeText(error))
      tellFailure(bannedNoticeText(error))
    } else tellFailure(failureWords(error, SERVICE_ERROR_TEXT))
    findAnswers()
  }

  return function streamCompletion(turn: CompletionTurn, target: ChatBinding, listener: QuestionListener) {
    const { mid } = turn
    let hasBegun = false
    let isDecided = false
    let isAnswered = false
    const stream = {
      isAnswering: () => !isAnswered,
      // Cut off before the server has read the question, it would never be answered. And whoever has left has to find
      // their words again if the master refuses it.
      abort() {
        if (isDecided) handle.abort()
      },
    }
    const isFollowed = () => streams.isCurrent(mid, stream)
    function fail(error: unknown) {
      if (!hasBegun) listener.onUnheard(error)
      if (isFollowed()) breakStream(mid, error)
    }
    if (context.liveConversationId() === target.conversationId) streams.add(mid, stream)

    const handle = chatStream.open(completionRequest(apiConfig, target, turn, showsModelInput()), {
      onFrame(frame) {
        if (!hasBegun) listener.onBegun()
        hasBegun = true
        try {
          const event = parseStreamEvent(frame)
          if (!event) return
          isDecided ||= !OPENING_EVENTS.has(event.type)
          if (isFollowed()) applyEvent(event, mid)
          else if (isDecided) handle.abort()
          if (isQuestionRefused(event)) listener.onRefused()
          isAnswered ||= LAST_EVENTS.has(event.type)
          if (event.type === 'error' && isFollowed()) tellErrorBesideNext()
        } catch (error) {
          console.error('[SU-808][live frame] applyStreamEvent threw (客户端处理错·不冒充 chat.error)', error)
        }
      },
      onDone() {
        if (!hasBegun) fail(new HttpError('network', 'The answer ended before it began'))
        else if (isFollowed()) endStream(mid, isAnswered)
      },
      onError: fail,
    })
  }
}

/** For want of credits, or because too many wait already. */
const isQuestionRefused = (event: ChatStreamEvent) =>
  event.type === 'rejected' ||
  (event.type === 'error' && quotaUpsellFromPrecheck(event.code, event.vars) !== null)
