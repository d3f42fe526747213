/*
 * Checks how a raw frame, an event name with JSON text, becomes a chat event or null. A table
 * covers the lookup of names, the dropping of nulls and the stricter checks of acknowledgements
 * and negotiations; separate tests cover the debug record and broken JSON.
 */
import { expect, test } from 'vitest'
import { parseStreamEvent } from './parseStreamEvent.ts'

/**
 * Encodes the data itself, so it can't produce broken JSON; the last test calls parseStreamEvent
 * directly for that.
 */
const parse = (event: string | undefined, data: unknown) =>
  parseStreamEvent({ event, data: JSON.stringify(data) })
/**
 * A complete acknowledgement. The cases that expect null spoil a single field of it, so the
 * refusal can only come from that field.
 */
const ack = { runId: 'r', contentHash: 'ab', contentRevision: 1, schemaVersion: 3 }

test.each([
  {
    name: 'the bare form of a delta',
    event: 'delta',
    data: { text: '好' },
    parsed: { type: 'delta', text: '好' },
  },
  {
    name: 'the prefixed form',
    event: 'message.delta',
    data: { text: '好' },
    parsed: { type: 'delta', text: '好' },
  },
  { name: 'a complete message is done', event: 'message.complete', data: {}, parsed: { type: 'done' } },
  { name: 'a start needs its prefix', event: 'start', data: {}, parsed: null },
  { name: 'a frame without a name', event: undefined, data: {}, parsed: null },
  {
    name: 'bare data has no fields',
    event: 'message.suggestions',
    data: null,
    parsed: { type: 'suggestions' },
  },
  {
    name: 'what the server leaves empty is missing',
    event: 'delta',
    data: { messageId: null, text: null, runId: 'r' },
    parsed: { type: 'delta', runId: 'r' },
  },
  {
    name: 'an acknowledgement',
    event: 'commit_ack',
    data: { ...ack, sessionId: '', more: 1 },
    parsed: { type: 'commit_ack', ...ack },
  },
  {
    name: 'an acknowledgement with a text for a number',
    event: 'commit_ack',
    data: { ...ack, contentRevision: '1' },
    parsed: null,
  },
  {
    name: 'an acknowledgement without a hash',
    event: 'commit_ack',
    data: { ...ack, contentHash: '' },
    parsed: null,
  },
  {
    name: 'negotiated capabilities',
    event: 'stream_negotiated',
    data: { capabilities: ['grapheme-typewriter-v1', 7], provisional: 'true' },
    parsed: { type: 'stream_negotiated', capabilities: ['grapheme-typewriter-v1'], provisional: false },
  },
  {
    name: 'a negotiation without capabilities',
    event: 'stream_negotiated',
    data: { provisional: true },
    parsed: null,
  },
])('$name', ({ event, data, parsed }) => {
  // toEqual treats a key set to undefined like a missing one, so the runId and sessionId that a
  // negotiation sets without a value needn't be listed.
  expect(parse(event, data)).toEqual(parsed)
})

test('a debug record keeps its whole data', () => {
  const data = { runId: 'r', stepIndex: 2, modelId: 'm' }
  // The runId is expected twice: inside the untouched record and on the event itself.
  expect(parse('message.llm_io', data)).toEqual({ type: 'llm_io', llmIo: data, runId: 'r' })
})

test('broken JSON raises, so that the reader can log it and go on', () => {
  expect(() => parseStreamEvent({ event: 'delta', data: '{"text":' })).toThrow()
})
