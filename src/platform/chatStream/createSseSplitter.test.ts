// @vitest-environment node
import { describe, expect, test } from 'vitest'
import { createSseSplitter } from './createSseSplitter.ts'

/**
 * Pushes the pieces in order and then flushes, as at the end of a body. `done` is the flush's own,
 * so it also shows that the marker is remembered.
 */
function split(...pieces: string[]) {
  const splitter = createSseSplitter()
  const results = [...pieces.map(piece => splitter.push(piece)), splitter.flush()]
  return { frames: results.flatMap(({ frames }) => frames), done: results.at(-1)?.done }
}

test.each([
  { name: 'several data lines are one text', text: 'data: a\ndata: b\n\n', frames: [{ data: 'a\nb' }] },
  {
    name: 'the event name and id come along',
    text: 'id: 7\nevent: x\ndata: 1\n\n',
    frames: [{ data: '1', event: 'x', id: '7' }],
  },
  { name: 'an empty event name is none', text: 'event:\ndata: 1\n\n', frames: [{ data: '1' }] },
  { name: 'comments and retry times are no events', text: ': ping\n\nretry: 5\n\n', frames: [] },
  {
    name: 'only one blank after the colon is dropped',
    text: 'data:x\n\ndata:  y: z\n\n',
    frames: [{ data: 'x' }, { data: ' y: z' }],
  },
  { name: 'a line without a colon has an empty value', text: 'data\n\n', frames: [{ data: '' }] },
])('$name', ({ text, frames }) => {
  expect(split(text).frames).toEqual(frames)
})

describe('pieces', () => {
  const text = 'event: a\r\ndata: 你好\r\n\r\ndata: 2\n\ndata: last'
  test('any cut gives the same events, also between CR and LF', () => {
    // The last event has no blank line after it, so it comes from the flush.
    const whole = split(text).frames
    expect(whole).toEqual([{ event: 'a', data: '你好' }, { data: '2' }, { data: 'last' }])
    // Tries each inner position, including those inside a CR LF pair and between the two line ends
    // of a blank line.
    for (let at = 1; at < text.length; at++) {
      expect(split(text.slice(0, at), text.slice(at)).frames).toEqual(whole)
    }
    // Spreads the text into single characters, each pushed as its own piece.
    expect(split(...text).frames).toEqual(whole)
  })

  test('nothing after the end marker counts', () => {
    expect(split('data: 1\n\ndata: [DONE]\n\ndata: 2\n\n', 'data: 3\n\n')).toEqual({
      frames: [{ data: '1' }],
      done: true,
    })
    // Here the marker lacks its blank line, so only the flush finds it, and it still must not come
    // out as an event.
    expect(split('data: 1\n\ndata: [DONE]')).toEqual({ frames: [{ data: '1' }], done: true })
  })
})
