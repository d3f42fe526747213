import type { Citation } from '@/shared/chat/visibleContentHash.ts'
import { optionalText, textsOf } from '@/shared/looseFields.ts'
import { isNonBlankString, isPlainObject, type PlainObject } from '@/shared/values.ts'
import type { ChatStreamEvent, ChatStreamEventOf, ChatStreamEventType } from './ChatStreamEvent.ts'

const EVENT_TYPES: ReadonlyMap<string, ChatStreamEventType> = new Map([
  ['run_start', 'run_start'],
  ['message.run_start', 'run_start'],
  ['message_start', 'message_start'],
  ['message.message_start', 'message_start'],
  ['delta', 'delta'],
  ['message.delta', 'delta'],
  ['message_end', 'message_end'],
  ['message.message_end', 'message_end'],
  ['message.start', 'start'],
  ['message.meta', 'meta'],
  ['message.complete', 'done'],
  ['run_done', 'run_done'],
  ['message.run_done', 'run_done'],
  ['interrupted', 'interrupted'],
  ['message.interrupted', 'interrupted'],
  ['message.error', 'error'],
  ['error', 'error'],
  ['message.intervention', 'intervention'],
  ['message.voice_ready', 'voice_ready'],
  ['message.suggestions', 'suggestions'],
  ['message.citations', 'citations'],
  ['citations', 'citations'],
  ['message.tool_call', 'tool_call'],
  ['message.tool_result', 'tool_result'],
  ['message.tool_pending', 'tool_pending'],
  ['message.interactive_request', 'interactive_request'],
  ['message.rejected', 'rejected'],
  ['rejected', 'rejected'],
  ['message.llm_io', 'llm_io'],
  ['commit_ack', 'commit_ack'],
  ['message.commit_ack', 'commit_ack'],
  ['stream_negotiated', 'stream_negotiated'],
  ['message.stream_negotiated', 'stream_negotiated'],
] as const)

/** One frame of a chat stream as an event; nothing for a frame the chat doesn't know. Raises on broken JSON. */
export function parseStreamEvent(frame: { event?: string; data: string }): ChatStreamEvent | null {
  const data = parseJsonObject(frame.data)
  const type = EVENT_TYPES.get(frame.event ?? '')
  switch (type) {
    case undefined:
      return null
    case 'llm_io':
      return { type, llmIo: data, runId: optionalText(data.runId) }
    case 'commit_ack':
      return parseCommitAck(data)
    case 'stream_negotiated':
      return parseStreamNegotiated(data)
    default:
      // The other fields are passed on unchecked: whoever applies them copes with missing ones.
      return { type, ...withoutNulls(data), ...drawnLists(data) } as ChatStreamEvent
  }
}

/** The fields of a JSON text; none for a bare value. Raises on text that isn't JSON. */
export function parseJsonObject(text: string): PlainObject {
  const value: unknown = JSON.parse(text)
  return typeof value === 'object' && value !== null ? (value as PlainObject) : {}
}

/** The server may write null for what it leaves out. */
const withoutNulls = (data: PlainObject): PlainObject =>
  Object.fromEntries(Object.entries(data).filter(([, value]) => value !== null))

/** Below an answer each entry is drawn as it is: one that can't be would take the whole page with it. */
function drawnLists({ suggestions, citations }: PlainObject) {
  return {
    ...(suggestions != null && {
      suggestions: [...new Set(textsOf(suggestions).filter(isNonBlankString))],
    }),
    ...(citations != null && { citations: Array.isArray(citations) ? citations.filter(isCitation) : [] }),
  }
}

function isCitation(value: unknown): value is Citation {
  return isPlainObject(value) && typeof value.n === 'number' && typeof value.label === 'string'
}

/** Only a complete acknowledgement may confirm an answer. */
function parseCommitAck(data: PlainObject): ChatStreamEventOf<'commit_ack'> | null {
  const { contentRevision, schemaVersion } = data
  const runId = optionalText(data.runId)
  const contentHash = optionalText(data.contentHash)
  const sessionId = optionalText(data.sessionId)
  if (!runId || !contentHash) return null
  if (typeof contentRevision !== 'number' || typeof schemaVersion !== 'number') return null
  return {
    type: 'commit_ack',
    runId,
    contentHash,
    contentRevision,
    schemaVersion,
    ...(sessionId && { sessionId }),
  }
}

function parseStreamNegotiated(data: PlainObject): ChatStreamEventOf<'stream_negotiated'> | null {
  if (!Array.isArray(data.capabilities)) return null
  return {
    type: 'stream_negotiated',
    capabilities: data.capabilities.filter(capability => typeof capability === 'string'),
    provisional: data.provisional === true,
    runId: optionalText(data.runId),
    sessionId: optionalText(data.sessionId),
  }
}
