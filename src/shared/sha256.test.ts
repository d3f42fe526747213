/*
 * Holds the synchronous SHA-256 against Node's own, and the UTF-8 encoder against fixed bytes.
 */
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { sha256Hex } from './sha256.ts'
import { utf8Encode } from './utf8Encode.ts'

test('agrees with the platform digest around the block borders', () => {
  for (const length of [0, 1, 3, 55, 56, 63, 64, 65, 119, 120, 1000, 70_000]) {
    // Lengths count characters, not bytes: three-byte and one-byte characters alternate, so 64 of
    // them fill two blocks of 64 bytes.
    const text = '岑a'.repeat(length).slice(0, length)
    expect(sha256Hex(text)).toBe(createHash('sha256').update(text).digest('hex'))
  }
})

// Lone surrogates keep their three bytes here, where TextEncoder would write U+FFFD.
test.each([
  { name: 'a pair is one character of four bytes', text: '🌙', bytes: [0xf0, 0x9f, 0x8c, 0x99] },
  { name: 'a lone high surrogate stays itself', text: '\ud800a', bytes: [0xed, 0xa0, 0x80, 0x61] },
  { name: 'a lone low surrogate stays itself', text: '\udc00', bytes: [0xed, 0xb0, 0x80] },
  { name: 'two and three bytes', text: 'é岑', bytes: [0xc3, 0xa9, 0xe5, 0xb2, 0x91] },
])('utf8Encode: $name', ({ text, bytes }) => {
  expect([...utf8Encode(text)]).toEqual(bytes)
})
