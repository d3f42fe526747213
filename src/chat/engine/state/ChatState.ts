import type { ChatMessageRecord } from '../messages/ChatMessageRecord.ts'
import type { Intervention } from '../messages/Intervention.ts'

export type ChatStatus = 'idle' | 'sending' | 'streaming' | 'done' | 'error'

/** What the conversation shows now. Only `chatReducer` changes it. */
export interface ChatState {
  status: ChatStatus
  /** Oldest first. */
  messages: readonly ChatMessageRecord[]
  /** The message that receives text now. */
  streamingId: string | null
  activeRunId: string | null
  /** Messages that still receive text; the last one is the next to stream. */
  typingMessageIds: readonly string[]
  /** While the safety layer has the reply, nothing of a late stream may reappear. */
  intervention: Intervention | null
  error?: string
  errorCode?: string
  errorVars?: Readonly<Record<string, string>>
}

export const initialChatState: ChatState = {
  status: 'idle',
  messages: [],
  streamingId: null,
  activeRunId: null,
  typingMessageIds: [],
  intervention: null,
}

export const NO_ERROR = { error: undefined, errorCode: undefined, errorVars: undefined }

/** The same state when every field keeps its value. */
export function changeChatState(state: ChatState, fields: Partial<ChatState>): ChatState {
  const next = { ...state, ...fields }
  const names = Object.keys(fields) as (keyof ChatState)[]
  return names.some(name => next[name] !== state[name]) ? next : state
}

export function isTypingMessage(state: Pick<ChatState, 'typingMessageIds'>, messageId: string): boolean {
  return state.typingMessageIds.includes(messageId)
}

/** While this holds, history may not replace what is shown. */
export function isRunActive(state: Pick<ChatState, 'streamingId' | 'activeRunId'>): boolean {
  return state.streamingId !== null || state.activeRunId !== null
}
