import { expect, test } from 'vitest'
import { truncateCodePoints } from './graphemes.ts'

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
