/*
 * Pins the exact text behind the digest, where a single different character changes the result.
 */
import { expect, test } from 'vitest'
import { sha256Hex } from '../sha256.ts'
import { visibleContentHash } from './visibleContentHash.ts'

test('the agreed check value', () => {
  expect(visibleContentHash(['你好'])).toMatch(/^1f2a4a8b[0-9a-f]+eb43e399a$/)
  // Where a reply is split doesn't matter, because its texts are joined first.
  expect(visibleContentHash(['你', '好'])).toBe(visibleContentHash(['你好']))
})

test('is the digest of compact JSON with sorted citations and blocks', () => {
  const text = '第一行\n"引" \\ \u0001\u007f\u2028'
  const json = JSON.stringify({
    v: 3,
    text,
    citations: [
      [1, '论语'],
      [2, '易'],
    ],
    blocks: ['a', 'b'],
  })
  const citations = [
    { n: 2, label: '易' },
    { n: 1, label: '论语' },
  ]
  // Citations and blocks go in reversed, to prove the sorting.
  expect(visibleContentHash([text], citations, ['b', 'a'])).toBe(sha256Hex(json))
})

test('writes a lone surrogate as itself', () => {
  expect(visibleContentHash(['\ud83c'])).toBe(sha256Hex('{"v":3,"text":"\ud83c","citations":[],"blocks":[]}'))
})
