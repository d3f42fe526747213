/*
 * Checks what the cast makes of loose input: badges from the texts of chips, the relation of the
 * two animals, and a payload with broken parts. The last test takes the parsed axes on into the
 * radar, so that parser and drawing are tried together.
 */
import { expect, test } from 'vitest'
import { type HepanCast, parseHepanCast } from './HepanCast.ts'
import { hepanRadarSvg } from './hepanRadar.ts'
import { hepanRelationChips, zodiacRelationKind } from './hepanRelations.ts'

const chip = (t: string, good = true) => ({ t, good })

// The count is read with or without a space after the sign, stops at four, and is one where none
// is given. A text that isn't known gives no badge.
test.each([
  { t: '天干五合 × 2', badges: ['干合', '干合'] },
  { t: '地支六合 ×9', badges: ['支合', '支合', '支合', '支合'] },
  { t: '生肖六合', badges: ['六合'] },
  { t: '生肖三合', badges: ['三合'] },
  { t: '年支相冲', badges: ['冲'] },
  { t: '别的', badges: [] },
])('"$t" gives the badges $badges', ({ t, badges }) => {
  expect(hepanRelationChips([chip(t)]).map(({ ch }) => ch)).toEqual(badges)
})

test('animals that combine do so even where their years clash', () => {
  // The order of the table decides, not that of the chips: the clash comes first here and still
  // loses. The good flag plays no part.
  expect(zodiacRelationKind([chip('年支相冲', false), chip('生肖六合')])).toBe('he')
  expect(zodiacRelationKind([chip('年支相刑'), chip('年支相冲')])).toBe('chong')
  expect(zodiacRelationKind([chip('天干五合')])).toBe('none')
})

test('a cast that is damaged shows what is left of it', () => {
  const cast = parseHepanCast({
    bN: '周砚',
    A: { pillars: [{ label: '年柱', gz: '庚午' }, { label: '时柱', gz: null }, 7], dayGan: '丙' },
    axes: [{ t: '<志向>', stars: 3.5 }, { stars: 4 }, null, { t: '默契', stars: 7 }],
    pairs: [{ label: '年', ganHe: 'yes', zhiHe: true }],
    castChips: 'none',
  })
  // Half stars are rounded, 3.5 to 4, and 7 is brought down to 5. Entries that can't be read are
  // dropped, and 'yes' doesn't count as true. toMatchObject lets further fields pass but wants
  // arrays of equal length, so a broken entry left in would fail.
  expect(cast).toMatchObject({
    aN: '你',
    bN: '周砚',
    A: { pillars: [{ label: '年柱', gz: '庚午' }, { label: '时柱' }], dayGan: '丙', dayWx: '' },
    B: { pillars: [] },
    axes: [
      { t: '<志向>', stars: 4 },
      { t: '默契', stars: 5 },
    ],
    pairs: [{ label: '年', skip: false, ganHe: false, zhiHe: true }],
    castChips: [],
    yong: { bBuA: false, aBuB: false },
  })
  const drawing = new DOMParser().parseFromString(hepanRadarSvg((cast as HepanCast).axes), 'image/svg+xml')
  const names = [...drawing.querySelectorAll('text')].map(({ textContent }) => textContent)
  // The angle brackets come back as text, so they were escaped. The three corners without an axis
  // keep an empty name.
  expect(names).toEqual(['<志向>', '默契', '', '', ''])
  // A name without any chart is no cast.
  expect(parseHepanCast({ aN: '你' })).toBeNull()
})
