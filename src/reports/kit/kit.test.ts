/*
 * Pins the text and colour helpers of the kit and the markup of its scenery. The verse cases go
 * through recognition, cutting and searching with one sample. The scenery cases check the plain
 * SVG text first and then the finished CSS background, which is decoded and parsed again.
 */
import { expect, test } from 'vitest'
import { hexToRgba, rgbTextToHex } from './colorText.ts'
import { landscapeSceneryBackground, mistHillsSvg } from './scenery.ts'
import { splitEmphasis } from './splitEmphasis.ts'
import { findVerseParagraph, isVerseParagraph, verseLines } from './verse.ts'

const VERSE = '偈曰:云开见月照前川,莫向他山问旧缘;一念回头风自止,渔舟归处是晴天。'

test('a verse names itself or stands on several lines', () => {
  // The third text has a line break only at its end, which trimming removes; the fourth lacks the
  // character that must stand before 曰.
  expect([VERSE, '云开见月\n风自止', '只有一行\n', '曰：云开见月', null].map(isVerseParagraph)).toEqual([
    true,
    true,
    false,
    false,
    false,
  ])
  expect(verseLines(VERSE)).toEqual(['云开见月照前川', '莫向他山问旧缘', '一念回头风自止', '渔舟归处是晴天'])
  expect(findVerseParagraph(['先看大势。', ' ', VERSE])).toBe(VERSE)
  expect(findVerseParagraph(null)).toBe('')
})

test.each([
  { phrase: '静水', marked: '[静水]流深，静水不争' },
  { phrase: '不争', marked: '静水流深，静水[不争]' },
  { phrase: '', marked: '静水流深，静水不争' },
])('the phrase "$phrase" is marked where it first stands', ({ phrase, marked }) => {
  const segments = splitEmphasis('静水流深，静水不争', phrase)
  expect(segments.map(({ t, hot }) => (hot ? `[${t}]` : t)).join('')).toBe(marked)
  // No empty segment may come out, even where the phrase opens or closes the text.
  expect(segments.every(({ t }) => t)).toBe(true)
})

test('colours change their notation only where they can', () => {
  expect([' rgb(56, 50,41) ', 'rgba(56,50,41,0.5)'].map(rgbTextToHex)).toEqual([
    '#383229',
    'rgba(56,50,41,0.5)',
  ])
  expect(['#c26a2b', 'C26A2B', '#999'].map(color => hexToRgba(color, 0.1))).toEqual([
    'rgba(194, 106, 43, 0.1)',
    'rgba(194, 106, 43, 0.1)',
    '#999',
  ])
})

test('scenery follows the colour theme and stays well-formed as a background', () => {
  const recoloured = mistHillsSvg(color => (color === '#ddd5c6' ? '#d0d5d9' : color))
  expect(recoloured).toBe(mistHillsSvg(color => color).replace('#ddd5c6', '#d0d5d9'))

  // Inside the quotes a raw quote, #, angle bracket or blank would fail the match; uri is then
  // undefined and no polygon is found.
  const [, uri] = /^url\("data:image\/svg\+xml,([^"#<> ]+)"\)$/.exec(landscapeSceneryBackground()) ?? []
  const drawing = new DOMParser().parseFromString(decodeURIComponent(uri ?? ''), 'image/svg+xml')
  // Two pines with three crowns each.
  expect(drawing.querySelectorAll('polygon')).toHaveLength(6)
})
