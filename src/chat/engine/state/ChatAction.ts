/*
 * Defines the changes that can be asked of the chat state, as one union told apart by `type`. New
 * messages travel as whole records, while later text comes as deltas addressed by id.
 */
import type { ChatMessageRecord } from '../messages/ChatMessageRecord.ts'
import type { Intervention } from '../messages/Intervention.ts'

/**
 * Message ids and run ids are both plain strings, so the type checker won't notice when one is
 * passed as the other.
 */
export type ChatAction =
  | { type: 'SEND'; message: ChatMessageRecord }
  | { type: 'STREAM_START'; message: ChatMessageRecord }
  | { type: 'STREAM_DELTA'; id: string; delta: string }
  | { type: 'STREAM_DONE'; id: string }
  | { type: 'RUN_START'; runId: string }
  | { type: 'RUN_DONE'; runId: string; endReason?: string }
  | { type: 'RUN_INTERRUPTED'; runId: string; byMessageId?: string }
  | { type: 'CLEAR_ACTIVE_RUN'; runId: string }
  | { type: 'CLEAR_RECONNECTED_TYPING'; runIds: ReadonlySet<string> }
  | { type: 'MESSAGE_START'; message: ChatMessageRecord }
  | { type: 'MESSAGE_DELTA'; id: string; delta: string }
  | { type: 'MESSAGE_END'; id: string }
  | { type: 'SYSTEM'; message: ChatMessageRecord }
  | { type: 'INTERVENTION'; intervention: Intervention | null; runId?: string }
  | { type: 'CLEAR_RUN_CONTENT'; runId: string }
  | { type: 'ERROR'; error: string; code?: string; vars?: Readonly<Record<string, string>> }
