/*
 * Renders the full report from two starting points, the rich sample and a bare one with little
 * more than four pillars, and compares headings and section texts. Most tests add a few parts to
 * the bare report, so that what appears beyond its five sections comes from those parts. Texts are
 * compared as textContent, which runs numbers, titles and words together without spaces.
 */
import { cleanup, render, screen, within } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import type { MingshuReportBody, MingshuReportData } from '../data/MingshuReportData.ts'
import { parseMingshuReport } from '../data/parseMingshuReport.ts'
import { sampleMingshuReport as sample } from '../sample/sampleMingshuReport.ts'
import { MingshuProReport } from './MingshuProReport.tsx'

afterEach(cleanup)

const { year, month, day, time } = sample.richChart
/**
 * Goes through the real parser, so the fields left out here have the form they have in a sparse
 * server answer.
 */
const bare = parseMingshuReport({ richChart: { year, month, day, time }, report: { prose: {} } })

/** Draws the report with these parts of its reading changed. */
function draw(data: MingshuReportData, body: Partial<MingshuReportBody> = {}) {
  // Lets one test draw several reports in turn; without it, the earlier one would still be found
  // beside the new one.
  cleanup()
  render(<MingshuProReport report={{ ...data, report: { ...data.report, ...body } }} />)
}
const headings = (level: number) =>
  screen.queryAllByRole('heading', { level }).map(({ textContent }) => textContent)
/**
 * The title may match any part of the heading, since the number before it shifts with the sections
 * that are present.
 */
const section = (title: string) => {
  const element = screen.getByRole('heading', { level: 2, name: new RegExp(title) }).closest('section')
  if (!element) throw new Error(`${title} has no section`)
  return element
}

test('sections are numbered without gaps, whatever a report leaves out', () => {
  draw(sample)
  expect(headings(2)).toEqual([
    ...['01概览', '02四柱', '03五行能量', '04总论 · 取象挂画', '05旺衰与用神', '06格局与财富'],
    ...['07性格心性', '08神煞参照', '09六亲宫', '10大运行程', '11流年关键节点', '12专题建议', '13结语'],
  ])
  // Numbers follow what is shown: 旺衰与用神 is 05 in the sample but 04 here, where 总论 is missing.
  draw(bare)
  expect(headings(2)).toEqual(['01概览', '02四柱', '03五行能量', '04旺衰与用神', '05大运行程'])
  expect(section('大运行程').textContent).toContain('本盘未提供性别,大运/流年从略。')

  const { liuNianNotes } = sample.report
  draw(bare, { liuNianNotes, prose: { ...bare.report.prose, zonglun: ['甲'], jielun: [' '] } })
  expect(headings(2).slice(3)).toEqual(['04总论 · 取象挂画', '05旺衰与用神', '06大运行程', '07结语'])
})

// The bare report ends at 05, so advice becomes section 06, and an undefined text means that no
// such section was drawn.
test.each<{ name: string; body: Partial<MingshuReportBody>; text: string | undefined }>([
  {
    name: 'topics come before health',
    body: { topics: { study: null, career: null, marriage: null, body: null, quBi: null }, health: ['早睡'] },
    text: '06专题建议身体早睡',
  },
  {
    name: 'health is one paragraph',
    body: { health: [' 早睡。', ' ', '少酒。'] },
    text: '06健康早睡。少酒。',
  },
  { name: 'a tip can stand alone', body: { tip: '慢慢来' }, text: '06专题建议近岁叮嘱慢慢来' },
  { name: 'a blank tip is none', body: { tip: ' ' }, text: undefined },
])('advice: $name', ({ body, text }) => {
  draw(bare, body)
  expect(screen.queryByRole('heading', { name: /^06/ })?.closest('section')?.textContent).toBe(text)
})

test('each topic has its place, its words and its boxes', () => {
  // Health gives way to the topics' own words. A topic without paragraphs appears only if it has a
  // box: 学业 has neither and is gone, while marriage stands on its 合婚 box alone. An empty list
  // within a box becomes a dash, but career's empty yiye adds nothing.
  draw(bare, {
    health: ['not shown'],
    topics: {
      study: { paras: [] },
      career: { paras: ['守业'], yiye: [] },
      marriage: { paras: [], heHun: { yi: ['牛', '蛇'], ji: [] } },
      body: { paras: ['早睡'], buKu: { needed: true, missing: ['水', '木'] } },
      quBi: { paras: [], fangWei: { fangWei: [], colors: ['赤'] } },
    },
  })
  expect(section('专题建议').textContent).toBe(
    [
      ...['06专题建议', '事业守业', '婚姻', '宜配生肖牛蛇', '忌配生肖—'],
      ...['身体早睡', '补库盘缺 水木 库,宜后天补库固本。', '趋避', '有利方位—', '有利颜色赤'],
    ].join(''),
  )
})

// The years are counted from the time of the report, not from today: the sample's gives 2026 and
// 2027, and an empty time leaves the headings without numbers. The blank tip of the second case
// removes its heading.
test.each([
  { name: 'both years', tips: {}, heads: ['2026今年', '2027明年'] },
  { name: 'next year alone', tips: { tipThisYear: '\n' }, heads: ['2027明年'] },
  { name: 'a report without a time', tips: {}, generatedAt: '', heads: ['今年', '明年'] },
])('tips for $name stand under their years', ({ tips, heads, generatedAt = sample.generatedAt }) => {
  // An empty generatedAt gets here as it is, because a destructuring default replaces only
  // undefined.
  draw({ ...sample, generatedAt }, tips)
  expect(headings(4).slice(-heads.length)).toEqual(heads)
  // Makes sure that no further year heading stands before the ones just compared.
  expect(headings(4).filter(text => text?.endsWith('年'))).toHaveLength(heads.length)
})

test('the verse leaves its place and comes last, line by line', () => {
  // The first paragraph is the verse: its opening 诗曰： is dropped, and it is cut at punctuation and
  // at the line break into three lines. The last paragraph has a line break too but stays prose,
  // since only one paragraph is taken as the verse.
  const jielun = ['诗曰：春山在望，流水在听。\n归来', ' ', '落笔就稳。', '两行\n也是诗']
  draw(bare, { prose: { ...bare.report.prose, jielun } })
  const lines = [...section('结语').querySelectorAll('p')].map(({ textContent }) => textContent)
  expect(lines).toEqual(['落笔就稳。', '两行\n也是诗', '春山在望', '流水在听', '归来'])
})

test('the cover and the table of pillars name the person', () => {
  draw(sample)
  expect(screen.getByText('命主 · 乾造(男命)')).toBeTruthy()
  expect(screen.getByText('公历 1990-07-10 12:00 ｜ 农历 五月十八 午时 ｜ 生肖 马')).toBeTruthy()
  // Without a gender the cover says just 命主, while the table of pillars still says 元男.
  draw(bare)
  expect(screen.getByText('命主')).toBeTruthy()
  expect(screen.getByText('元男')).toBeTruthy()
  draw({ ...sample, richChart: { ...sample.richChart, gender: 'female' } })
  expect(screen.getByText('元女')).toBeTruthy()
})

test("a pillar's own stars go before those of the reading, and noble ones come first", () => {
  // The noble stars stand second and fourth on purpose. They should move ahead of 将星 and 灾煞, with
  // each group keeping its own order.
  const own = ['将星', '天乙贵人', '灾煞', '太极贵人']
  draw({ ...sample, richChart: { ...sample.richChart, day: { ...day, shenSha: own } } })
  // The row's first cell is left out of the comparison; the day's cell is the middle one of the
  // three that remain.
  const [, ...cells] = within(screen.getByRole('row', { name: /^神煞/ })).getAllByRole('cell')
  expect(cells.map(({ textContent }) => textContent)).toEqual([
    ...['金舆\n流霞', '天乙贵人\n太极贵人\n将星\n灾煞', '天德贵人\n月德贵人'],
  ])
})
