/*
 * Checks cutting by code points and splitting into graphemes, the latter both through the normal
 * entry and through the regular-expression fallback.
 */
import { expect, test } from 'vitest'
import { splitGraphemes, splitGraphemesFallback, truncateCodePoints } from './graphemes.ts'

test.each([
  ['明途', 0, ''],
  ['明途', 2, '明途'],
  ['明途路', 2, '明途'],
  ['明🌙路', 2, '明🌙'],
  ['明🌙', 1, '明'],
  ['明途', undefined, '明途'],
  [null, 5, ''],
])('%s cut at %s is "%s"', (text, max, expected) => {
  expect(truncateCodePoints(text, max)).toBe(expected)
})

// Each case lists the expected clusters; their joined text must split back into exactly that list.
test.each([
  { name: 'nothing', clusters: [] },
  { name: 'words and line ends', clusters: ['先', '看', '\n', '!'] },
  { name: 'an accent', clusters: ['e\u0301', 'a'] },
  { name: 'a flag and half of one', clusters: ['🇨🇳', '🇨'] },
  { name: 'a family and a skin tone', clusters: ['👨‍👩‍👧', '👍🏽'] },
  { name: 'joined letters', clusters: ['\u0915\u094D\u0937'] },
])('$name is split where a reader would', ({ clusters }) => {
  expect(splitGraphemes(clusters.join(''))).toEqual(clusters)
  // Called directly, because splitGraphemes reaches it only where no segmenter can be created.
  expect(splitGraphemesFallback(clusters.join(''))).toEqual(clusters)
})
