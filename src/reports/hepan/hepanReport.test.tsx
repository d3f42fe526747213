/*
 * Checks a match report from raw data to drawn page, radar and share cover. Most cases start from
 * the one valid REPORT and override a few fields, so a failure points to the field that changed.
 * Rendering goes through the real parser, which keeps the drawn data in the shape that the page
 * receives.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { HepanReport } from './HepanReport.tsx'
import { type HepanReportData, parseHepanReport } from './HepanReportData.ts'
import { hepanReportKind } from './hepanReportKind.ts'
import { pentagonRadarSvg } from './pentagonRadar.ts'

const AXIS = { t: '说话投机', stars: 4, why: ['甲己合'], low: false, line: '投机', how: '多聊' }
const PILLARS = ['年', '月', '日', '时'].map(label => ({ label, gz: '甲子' }))
/**
 * The least that the parser accepts, without any optional field. Adding one here would upset the
 * tests that expect it to be absent.
 */
const REPORT = {
  relation: 'romance',
  stage: 'during',
  aName: '林见山',
  bName: '沈知微',
  axes: [AXIS],
  trend: '势',
  remind: '宜',
  bless: '愿',
}

test.each([
  { flaw: 'an unknown relation', changes: { relation: 'Romance' } },
  { flaw: 'an unknown stage', changes: { stage: 'after' } },
  { flaw: 'no name', changes: { aName: '' } },
  { flaw: 'no wish', changes: { bless: undefined } },
  { flaw: 'no angle that can be drawn', changes: { axes: [{ ...AXIS, t: '' }, 7] } },
])('a match with $flaw is refused, also in its envelope', ({ changes }) => {
  const broken = { ...REPORT, ...changes }
  // In the second call the outer object is whole and just its body is broken. Null there proves
  // that the body wins and that the parser doesn't fall back to the fields around it.
  expect([parseHepanReport(broken), parseHepanReport({ ...REPORT, body: broken })]).toEqual([null, null])
})

test('what a match may lack is left out, and one broken chart drops both', () => {
  const chart = { pillars: PILLARS }
  // Each value is present but unusable. The chart of "a" is good, yet the empty pillars of "b"
  // make the parser drop both.
  const extras = { genderA: 'other', zodB: '', stageNote: '', charts: { a: chart, b: { pillars: [] } } }
  expect(parseHepanReport({ body: { ...REPORT, ...extras } })).toEqual(REPORT)
  // The 4.5 stars round up to 5, why keeps its strings including the empty one, low counts only
  // when it is exactly true, and the absent texts become empty.
  const loose = { t: '合', stars: 4.5, why: [1, '甲', null, ''], low: 1 }
  expect(parseHepanReport({ ...REPORT, axes: [loose] })?.axes).toEqual([
    { t: '合', stars: 5, why: ['甲', ''], low: false, line: '', how: '' },
  ])
})

function draw(changes: object, aLabel?: string) {
  // The cast hides a null: changes that the parser refuses would fail inside the component.
  const report = parseHepanReport({ ...REPORT, ...changes }) as HepanReportData
  return render(<HepanReport report={report} aLabel={aLabel} />).container.textContent
}
afterEach(cleanup)

test.each([
  { unknown: 'a', note: '我时辰未录' },
  { unknown: 'b', note: '沈知微时辰未录' },
  { unknown: 'ab', note: '我、沈知微时辰未录' },
])('whose hour is unknown is named ($unknown)', ({ unknown, note }) => {
  // The hour pillar lacks its text in both charts, so sixOnly alone decides who is named.
  const chart = (id: string) => ({
    pillars: [...PILLARS.slice(0, 3), { label: '时' }],
    sixOnly: unknown.includes(id),
    birthLine: '1990年7月10日',
  })
  const text = draw({ charts: { a: chart('a'), b: chart('b') } }, '我')
  // The leading 未知 is the end of the last pillar cell. It pins the start of the note, so a name
  // too many in front would fail the test.
  expect(text).toContain(`未知${note}，按六字合参`)
  const births = ['a', 'b'].map(id => screen.getByTestId(`hepan-report.birth-${id}`).textContent)
  expect(births.map(birth => birth?.endsWith(' · 时辰未知'))).toEqual(
    ['a', 'b'].map(id => unknown.includes(id)),
  )
})

test('a weak angle comes with a remedy, any other with a hint', () => {
  // The first card has evidence and a hint; the second is low with no evidence, so it adds just
  // the remedy.
  const text = draw({ axes: [AXIS, { ...AXIS, low: true, why: [] }] })
  expect(text?.match(/盘上依据|怎么解|调频贴士/g)).toEqual(['盘上依据', '调频贴士', '怎么解'])
  expect(screen.queryByTestId('hepan-report.pillars')).toBeNull()
})

test('the radar has five corners, whatever it is given', () => {
  // Seven angles, two more than there are corners, with 9 stars to be clamped to 5 and a name that
  // must be escaped.
  const axes = [{ t: '<合>', stars: 9 }, ...Array(6).fill({ t: '势', stars: 0 })]
  const drawn = new DOMParser().parseFromString(pentagonRadarSvg(axes, 278, 50), 'image/svg+xml')
  const labels = [...drawn.querySelectorAll('text')]
  // For the top label: centre 143, less radius 89 and distance 10, less a shift of 8, gives 36.
  expect(labels.map(label => `${label.getAttribute('x')},${label.getAttribute('y')}`)).toEqual([
    '139.0,36.0',
    '233.2,114.4',
    '197.2,233.1',
    '80.8,233.1',
    '44.8,114.4',
  ])
  expect([labels[0]?.textContent, labels[4]?.textContent]).toEqual(['<合>★★★★★', '势☆☆☆☆☆'])
  // The first five polygons are the grid, so index 5 is the match itself. Five stars reach the top
  // corner at 143 - 89 = 54; zero stars stay at the centre.
  expect(drawn.querySelectorAll('polygon')[5]?.getAttribute('points')).toMatch(/^139\.0,54\.0 139\.0,143\.0 /)
})

test('a shared match tells who belongs together', () => {
  const cover = (changes: object) =>
    hepanReportKind.sharing?.coverModel(parseHepanReport({ ...REPORT, ...changes }) as HepanReportData, {})
  // A blank name passes the parser, and the cover replaces it with 我.
  expect(cover({ aName: ' ', zodA: '马', zodB: '猴' })).toMatchObject({
    pairLine: '我 合 沈知微',
    hepanMeta: '婚恋 · 属马 × 属猴',
  })
  expect(cover({ zodA: '马' })).toMatchObject({ hepanMeta: '婚恋' })
})
