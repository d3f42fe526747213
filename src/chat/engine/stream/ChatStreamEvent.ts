/*
 * Defines, in types alone, the events that a chat stream can deliver. One map pairs each event
 * name with its payload, and the union of names, the shape of a single event and the union of all
 * events are derived from it, so an entry added there reaches all three. parseStreamEvent turns
 * raw frames into these events.
 */
import type { Citation } from '@/shared/chat/visibleContentHash.ts'

interface EventPayloads {
  run_start: object
  message_start: { messageId: string; turnId?: string; seq?: number }
  delta: { text?: string; messageId?: string }
  message_end: { messageId: string }
  start: object
  meta: { mid?: string }
  done: { suggestions?: readonly string[] }
  run_done: { endReason?: string; suggestions?: readonly string[] }
  interrupted: { byMessageId?: string }
  error: { message?: string; code?: string; vars?: Readonly<Record<string, string>> }
  intervention: { intervention?: unknown }
  voice_ready: { voice: VoiceClipPayload }
  suggestions: { suggestions?: readonly string[] }
  citations: { citations?: readonly Citation[] }
  tool_call: { id?: string; name?: string; kind?: string; args?: unknown }
  tool_result: { id?: string; ok?: boolean; data?: unknown; error?: string }
  tool_pending: ToolPendingPayload
  interactive_request: { toolId?: string; toolUseId?: string; requestPayload?: unknown }
  rejected: { message?: string }
  /**
   * Holds the whole data of the frame, including the runId that the event also carries beside it.
   */
  llm_io: { llmIo: LlmIoFrame }
  /**
   * All four are required: the parser yields no event when one is missing or has the wrong type.
   */
  commit_ack: { runId: string; contentHash: string; contentRevision: number; schemaVersion: number }
  stream_negotiated: { capabilities: readonly string[]; provisional: boolean }
}

export interface VoiceClipPayload {
  seq: number
  [field: string]: unknown
}

interface ToolPendingPayload {
  id?: string
  name?: string
  serviceName?: string
  subjectLabel?: string
  estimatedSeconds?: number
  startedAt?: number
}

/** A debug record of one model step. */
export interface LlmIoFrame {
  runId?: string
  stepIndex?: number
  [field: string]: unknown
}

export type ChatStreamEventType = keyof EventPayloads

/** What any event may carry. */
interface CommonFields {
  runId?: string
  /** The conversation that the run writes to. */
  sessionId?: string
  /** Digest of a content block; the commit check counts them. */
  blockDigest?: string
}

export type ChatStreamEventOf<T extends ChatStreamEventType> = { type: T } & CommonFields & EventPayloads[T]
/**
 * Mapping over the names and then indexing keeps each name tied to its own payload, so a check of
 * the type narrows the other fields.
 */
export type ChatStreamEvent = { [T in ChatStreamEventType]: ChatStreamEventOf<T> }[ChatStreamEventType]
