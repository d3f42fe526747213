/*
 * Computes the next chat state from one action, without side effects. An active intervention first
 * filters what may pass; the switch then builds a few changed fields and hands them to
 * changeChatState. A run can be open while nothing is typed, and messages can type without an
 * active run, so the status settles only when both activeRunId and typingMessageIds are empty.
 * Tearing down a run goes through pruneRunContent, which says which messages stay and which ids
 * stop typing.
 */
import { appendUnique, keepWhere, removeValue } from '../appendUnique.ts'
import type { ChatMessageRecord } from '../messages/ChatMessageRecord.ts'
import { isMessageOfRun } from '../messages/runMessages.ts'
import type { ChatAction } from './ChatAction.ts'
import {
  type ChatState,
  type ChatStatus,
  changeChatState,
  initialChatState,
  isRunActive,
  isTypingMessage,
  NO_ERROR,
} from './ChatState.ts'
import { pruneRunContent } from './pruneRunContent.ts'

/** The only actions that count while the safety layer has taken the reply over. */
const DURING_INTERVENTION: ReadonlySet<ChatAction['type']> = new Set([
  'SEND',
  'RUN_INTERRUPTED',
  'SYSTEM',
  'INTERVENTION',
])

/**
 * Reuses the initial list instead of a new [], so that resetting an idle state leaves the same
 * reference in place.
 */
const IDLE_RUNS = {
  streamingId: null,
  activeRunId: null,
  typingMessageIds: initialChatState.typingMessageIds,
}

/** The next state; the same object when nothing changes. */
export function chatReducer(state: ChatState, action: ChatAction): ChatState {
  // RUN_INTERRUPTED passes but RUN_DONE, ERROR and all starts and deltas don't, so late frames
  // can't bring back a withdrawn answer.
  if (state.intervention && !DURING_INTERVENTION.has(action.type)) return state
  const change = (fields: Partial<ChatState>) => changeChatState(state, fields)

  switch (action.type) {
    case 'SEND':
      // The message is filtered out before it is appended, so it ends up last and its id occurs
      // once. With a run still open the status stays 'streaming', since that answer goes on while
      // the new message waits.
      return change({
        ...NO_ERROR,
        // The history can have brought the message before its own answer did.
        messages: [...state.messages.filter(({ id }) => id !== action.message.id), action.message],
        status: state.activeRunId === null ? 'sending' : 'streaming',
        intervention: null,
      })

    case 'STREAM_START':
      // activeRunId is left alone here: a message started this way can stream without an open run,
      // and its STREAM_DONE then settles the status by itself.
      return change({ ...NO_ERROR, ...openMessage(state, action.message) })

    case 'RUN_START':
      return change({ status: 'streaming', error: undefined, activeRunId: action.runId })

    case 'RUN_DONE':
    // Only the ids from the pruning are used, not its messages: a run that ends stops typing but
    // keeps what it wrote.
    case 'RUN_INTERRUPTED': {
      // The next answer may have begun while the last message of this run was still being read.
      const next = change({
        ...withoutTyping(state, pruneRunContent(state, action.runId).removedInflightIds),
        activeRunId: state.activeRunId === action.runId ? null : state.activeRunId,
      })
      // The check runs on the changed state, because the old one still has this run active and its
      // messages typing.
      return withStatusOnceQuiet(next, 'done')
    }

    case 'CLEAR_ACTIVE_RUN':
      if (state.activeRunId !== action.runId) return state
      // Messages still typing keep the status at streaming; the end of the last one then settles
      // it.
      return withStatusOnceQuiet(change({ activeRunId: null }), 'done')

    case 'CLEAR_RECONNECTED_TYPING': {
      const isEmptyOfRuns = (message: ChatMessageRecord) =>
        message.text === '' && [...action.runIds].some(runId => isMessageOfRun(message, runId))
      // Only messages without any text are taken out of typing. One that has text may still be on
      // show and ends by its own action.
      const emptyIds = new Set(state.messages.filter(isEmptyOfRuns).map(message => message.id))
      return change(withoutTyping(state, emptyIds))
    }

    case 'MESSAGE_START':
      // The message's own run comes first, then the run already active, and turnId only when
      // neither is known.
      return change({
        ...openMessage(state, action.message),
        error: undefined,
        activeRunId: action.message.runId ?? state.activeRunId ?? action.message.turnId ?? null,
      })

    case 'STREAM_DELTA':
    case 'MESSAGE_DELTA':
      // Deltas can arrive after their message has ended or been withdrawn. Without this check they
      // would set the status back to 'streaming'.
      if (!isTypingMessage(state, action.id)) return state
      return change({ messages: appendText(state.messages, action), status: 'streaming' })

    case 'STREAM_DONE':
    case 'MESSAGE_END': {
      if (!isTypingMessage(state, action.id)) return state
      const typingMessageIds = removeValue(state.typingMessageIds, action.id)
      // Counts the list after the removal. With ['a', 'b'] typing, ending 'b' leaves ['a'], so
      // streamingId becomes 'a' and the status stays. When the list is empty, an open run still
      // holds 'streaming' until it ends.
      const isRunning = state.activeRunId !== null || typingMessageIds.length > 0
      return change({
        status: isRunning ? 'streaming' : 'done',
        streamingId: typingMessageIds.at(-1) ?? null,
        typingMessageIds,
      })
    }

    case 'SYSTEM':
      return change({ messages: [...state.messages, action.message], error: undefined })

    case 'INTERVENTION':
      // Null lifts the intervention and touches nothing else; content already withdrawn doesn't
      // come back.
      if (action.intervention === null) return change({ intervention: null })
      // Without a runId the pruning gets null and removes everything in flight. Whatever the run,
      // IDLE_RUNS also ends typing for messages that stay in the list.
      return change({
        ...IDLE_RUNS,
        messages: pruneRunContent(state, action.runId ?? null).messages,
        intervention: action.intervention,
        status: settledStatus(state),
      })

    case 'CLEAR_RUN_CONTENT': {
      // Unlike at the end of a run, the pruned messages are stored too, so the text disappears.
      const { messages, removedInflightIds } = pruneRunContent(state, action.runId)
      const next = change({
        ...withoutTyping(state, removedInflightIds),
        messages,
        activeRunId: state.activeRunId === action.runId ? null : state.activeRunId,
      })
      // The fallback comes from the status before the change: 'streaming' becomes 'done', but an
      // 'error' remains an error.
      return withStatusOnceQuiet(next, settledStatus(state))
    }

    case 'ERROR':
      // Messages are not touched, so text received before the failure stays readable.
      return change({
        ...IDLE_RUNS,
        status: 'error',
        error: action.error,
        errorCode: action.code,
        errorVars: action.vars,
      })
  }
}

/** A message that is already in the list starts over in its place: ids stay unique. */
function openMessage(state: ChatState, message: ChatMessageRecord): Partial<ChatState> {
  // For a listed id the new fields are laid over the old record: the new text replaces the old
  // one, and fields the new record lacks are kept.
  const isListed = state.messages.some(({ id }) => id === message.id)
  return {
    messages: isListed
      ? state.messages.map(known => (known.id === message.id ? { ...known, ...message } : known))
      : [...state.messages, message],
    status: 'streaming',
    streamingId: message.id,
    typingMessageIds: appendUnique(state.typingMessageIds, message.id),
  }
}

function appendText(messages: readonly ChatMessageRecord[], { id, delta }: { id: string; delta: string }) {
  // Only the matching record is copied; the others keep their identity.
  return messages.map(message => (message.id === id ? { ...message, text: message.text + delta } : message))
}

function withoutTyping(state: ChatState, ids: ReadonlySet<string>): Partial<ChatState> {
  const typingMessageIds = keepWhere(state.typingMessageIds, id => !ids.has(id))
  // streamingId moves only if its own message is removed. With ['a', 'b'] typing and 'b'
  // streaming, removing 'b' gives 'a', while removing 'a' leaves 'b'.
  const isStreamGone = state.streamingId !== null && ids.has(state.streamingId)
  return {
    typingMessageIds,
    streamingId: isStreamGone ? (typingMessageIds.at(-1) ?? null) : state.streamingId,
  }
}

/** While anything is still being written, the status stays. */
function withStatusOnceQuiet(state: ChatState, status: ChatStatus): ChatState {
  const isQuiet = !isRunActive(state) && state.typingMessageIds.length === 0
  return isQuiet ? changeChatState(state, { status }) : state
}

function settledStatus({ status }: ChatState): ChatStatus {
  // Only a status that promises more output is ended; any other is returned as it is.
  return status === 'sending' || status === 'streaming' ? 'done' : status
}
