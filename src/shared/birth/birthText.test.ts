/*
 * Pins the exact wording of a birth in its long and short form, from one solar record and variants
 * of it, down to the missing birth.
 */
import { expect, test } from 'vitest'
import { type BirthRecord, birthAndGenderLine, formatBirthLine, formatBirthSummary } from './birthText.ts'

const may: BirthRecord = {
  calendar: 'solar',
  birthYear: 1990,
  birthMonth: 5,
  birthDay: 12,
  birthHour: 8,
  birthMinute: 5,
}

// The hour stays 8 in the third case, so the unknown flag must win over a usable number. A record
// without a year reads as not filled in, while no record gives an empty text.
test.each<{ birth: BirthRecord | null; line: string; summary: string }>([
  { birth: may, line: '阳历 1990年5月12日 08:05', summary: '阳历 1990.5.12 08:05' },
  {
    birth: { ...may, calendar: 'lunar', birthMonth: -5, birthMinute: null },
    line: '阴历 1990年闰五月12日 08时',
    summary: '阴历 1990.闰5.12 08时',
  },
  {
    birth: { ...may, calendar: 'lunar', birthHourUnknown: true },
    line: '阴历 1990年5月12日 时辰待补',
    summary: '阴历 1990.5.12 时辰待补',
  },
  { birth: { calendar: 'solar' } as BirthRecord, line: '未填写', summary: '未填写' },
  { birth: null, line: '', summary: '' },
])('$line', ({ birth, line, summary }) => {
  expect(formatBirthLine(birth)).toBe(line)
  expect(formatBirthSummary(birth)).toBe(summary)
})

test('a row of the person list ends with the gender', () => {
  expect(birthAndGenderLine({ ...may, gender: 'female' })).toBe('阳历 1990年5月12日 08:05 · 女')
})
