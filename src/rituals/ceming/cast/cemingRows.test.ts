/*
 * Checks how a parsed soul becomes the three rows of each trigram, and what parsing keeps of a
 * damaged payload. Raw fields go through parseCemingSoul first, so the row functions get what the
 * parser lets through and not a hand-made object.
 */
import { expect, test } from 'vitest'
import { type CemingSoul, parseCemingSoul } from './CemingSoul.ts'
import { cemingBenRows, cemingBianRows } from './cemingRows.ts'

const cast = (fields: object = {}) =>
  parseCemingSoul({
    name: '陈诺',
    benKey: '坎',
    bianKey: '兑',
    hexName: '水泽节',
    chars: [{ ch: '陈', n: 7, yang: true }, { ch: ' ' }, { ch: '诺' }, null],
    lines: [1, 1, 0, 0, 1, 0],
    age: 36,
    ...fields,
  }) as CemingSoul

/**
 * Counts run 1, 2, 3 by position, so a sum shows which signs were joined: 欧阳 gives 1 + 2 = 3.
 */
const named = (name: string) => [...name].map((ch, index) => ({ ch, n: index + 1 }))

test.each([
  { name: '陈', gender: 'male', sources: ['陈 · 1 画', '男命', '—'] },
  { name: '陈诺', gender: 'female', sources: ['陈 · 1 画', '女命', '诺 · 2 画'] },
  { name: '陈思远', sources: ['陈 · 1 画', '思 · 2 画', '远 · 3 画'] },
  { name: '欧阳思远', sources: ['欧阳 · 3 画', '思 · 3 画', '远 · 4 画'] },
  { name: 'Maria', sources: ['Ma · 3 画', 'r · 3 画', 'i · 4 画'] },
])('$name gives its trigram the lines $sources', ({ name, gender, sources }) => {
  expect(cemingBenRows(cast({ chars: named(name), gender })).map(({ src }) => src)).toEqual(sources)
})

test('rows read from the top, lines are counted from the bottom', () => {
  expect(cemingBenRows(cast()).map(({ yang }) => yang)).toEqual([false, true, false])
  const changed = cemingBianRows(cast({ dong: 2 }))
  expect(changed.map(({ yang, chg }) => [yang, chg])).toEqual([
    [false, false],
    [true, true],
    [true, false],
  ])
  expect(cemingBianRows(cast({ dong: 5 })).some(({ chg }) => chg)).toBe(false)
})

test('a cast that is damaged shows what is left of it', () => {
  // A single 2 among the lines empties the whole list, a blank trendTag gives way to the tag
  // inside trend, and a sign without a count gets 0.
  expect(cast({ lines: [1, 1, 2, 0, 1, 0], age: -3, trendTag: ' ', trend: { tag: '守中' } })).toMatchObject({
    chars: [
      { ch: '陈', n: 7 },
      { ch: '诺', n: 0 },
    ],
    lines: [],
    age: 0,
    trendTag: '守中',
    benImg: '',
  })
  expect(cast({ hexName: ' ' })).toBeNull()
  expect(parseCemingSoul([])).toBeNull()
})
