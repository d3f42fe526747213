/*
 * Builds the frames of simulated answers for tests. Both builders open with a negotiation, stream
 * the text as deltas, close the run and end with an acknowledgement whose hash is computed from
 * the same texts unless the caller gives another.
 */
import { type Citation, visibleContentHash } from '@/shared/chat/visibleContentHash.ts'

export interface Frame {
  event: string
  data: string
}

/**
 * JSON.stringify leaves out undefined fields, so suggestions that weren't given don't appear in
 * the frame.
 */
export const frame = (event: string, data: object): Frame => ({ event, data: JSON.stringify(data) })

interface Run {
  runId?: string
  /** The user's message that it answers. */
  mid?: string
  citations?: readonly Citation[]
  suggestions?: readonly string[]
  /**
   * Replaces the computed hash, for tests that need an acknowledgement at odds with the text.
   */
  contentHash?: string
}

const sessionId = 'conversation-1'
const negotiated = (runId: string) =>
  frame('stream_negotiated', {
    capabilities: ['grapheme-typewriter-v1', 'provisional-lifecycle-v1'],
    provisional: true,
    runId,
    sessionId,
  })
const acknowledged = (runId: string, contentHash: string) =>
  frame('commit_ack', { runId, sessionId, contentHash, contentRevision: 1, schemaVersion: 3 })

/** The frames of an answer in several messages, as the server sends them. */
export function masterReply(texts: readonly string[], run: Run = {}): Frame[] {
  const { runId = 'run-1', mid = 'user-1', citations = [], suggestions } = run
  const messageFrames = texts.flatMap((text, seq) => {
    // The second message of run-1 becomes run-1:1. startChat relies on this prefix when it removes
    // a withdrawn run from its history.
    const messageId = `${runId}:${seq}`
    // Each text travels as two deltas: 先看卦象。 is cut into 先看 and 卦象。, while a text of at most two
    // characters is followed by an empty delta.
    return [
      frame('message_start', { messageId, runId, turnId: runId, seq }),
      ...[text.slice(0, 2), text.slice(2)].map(piece => frame('delta', { messageId, runId, text: piece })),
      frame('message_end', { messageId, runId }),
    ]
  })
  return [
    negotiated(runId),
    frame('message.meta', { runId, sessionId, mid }),
    frame('run_start', { runId }),
    ...messageFrames,
    ...(citations.length > 0 ? [frame('message.citations', { runId, citations })] : []),
    frame('run_done', { runId, sessionId, suggestions }),
    acknowledged(runId, run.contentHash ?? visibleContentHash(texts, citations)),
  ]
}

/** The frames of an answer in a single message, which doesn't name it. */
export function singleReply(pieces: readonly string[], run: Run = {}): Frame[] {
  // The mid and citations of the run have no effect here.
  const { runId = 'run-1', suggestions } = run
  return [
    negotiated(runId),
    frame('message.start', { runId }),
    ...pieces.map(text => frame('delta', { runId, text })),
    frame('message.complete', { runId, sessionId, suggestions }),
    acknowledged(runId, run.contentHash ?? visibleContentHash(pieces)),
  ]
}
