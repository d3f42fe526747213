/*
 * Covers the reading of date reports: the bare result, the report that wraps it, and the parsing
 * of a single ISO date. The first two share one fixture, which the rows change in one place each.
 */
import { expect, test } from 'vitest'
import { parseIsoDate } from '../isoDate.ts'
import { parseZeshiNarrative } from './parseZeshiNarrative.ts'
import { parseZeshiResult } from './ZeshiResult.ts'

/**
 * Shows how little a whole result needs: 30 February has the right shape, evWord may be empty, and
 * the entry in recs isn't looked at.
 */
const RESULT = {
  gran: 'day',
  win: { from: '2026-02-30', to: '2026-03-14', days: 14 },
  evKey: '搬家',
  evWord: '',
  hasBirth: false,
  empty: false,
  recs: ['anything'],
  scan: [],
  monthTaboo: [],
  sx: null,
}
const { sx: _, ...withoutZodiac } = RESULT

// An input key is enough for refusal, even with the value undefined. Likewise sx may be null but
// not absent.
test.each([
  { name: 'a whole result', value: RESULT, isRead: true },
  { name: 'its request, too', value: { ...RESULT, input: undefined }, isRead: false },
  { name: 'no zodiac animal', value: withoutZodiac, isRead: false },
  { name: 'a short date', value: { ...RESULT, win: { ...RESULT.win, from: '2026-2-3' } }, isRead: false },
  { name: 'half a day of window', value: { ...RESULT, win: { ...RESULT.win, days: 14.5 } }, isRead: false },
  { name: 'a list', value: [RESULT], isRead: false },
])('$name is read as a date result: $isRead', ({ value, isRead }) => {
  // toBe asks for the very same object, not an equal copy.
  expect(parseZeshiResult(value)).toBe(isRead ? value : null)
})

test('the text of a date report comes with its days and their source', () => {
  const body = { bodyKind: 'narrative.zeshi-report', body: { rz: RESULT, narrative: ' 宜早。\n' } }
  // The id inside result wins over the report's own, which serves only when the former is absent.
  expect(parseZeshiNarrative({ body, result: { sourceArtifactId: 'a' }, sourceArtifactId: 'b' })).toEqual({
    rz: RESULT,
    narrative: '宜早。',
    sourceArtifactId: 'a',
  })
  expect(parseZeshiNarrative({ body, sourceArtifactId: 'b' })?.sourceArtifactId).toBe('b')
  expect(parseZeshiNarrative({ body })?.sourceArtifactId).toBeNull()
  expect(parseZeshiNarrative({ body: { ...body, bodyKind: 'narrative.hepan-report' } })).toBeNull()
})

test.each([
  ['2024-02-29', { month: 2, day: 29, week: '四' }],
  ['2023-02-29', null],
  ['2024-13-01', null],
  ['2024-2-9', null],
])('the date %s', (text, date) => {
  expect(parseIsoDate(text)).toEqual(date)
})
