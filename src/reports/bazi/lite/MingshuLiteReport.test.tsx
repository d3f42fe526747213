/*
 * Renders the whole lite report and checks which cards appear, in what order and with what words.
 * Most tests override parts of the sample report through one helper; the one with bare pillars
 * goes through the parser instead. Cards are told apart by their level 2 headings, tips by level 3
 * ones. Queries search the whole screen, so it is cleared after each test and also between renders
 * within one test.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import type { MingshuReportBody, MingshuReportData } from '../data/MingshuReportData.ts'
import { parseMingshuReport } from '../data/parseMingshuReport.ts'
import { sampleMingshuReport as sample } from '../sample/sampleMingshuReport.ts'
import { MingshuLiteReport } from './MingshuLiteReport.tsx'

afterEach(cleanup)

const cards = () => screen.queryAllByRole('heading', { level: 2 }).map(title => title.textContent)

/**
 * Overrides replace whole top-level fields and aren't merged deeper, so a test that changes geju
 * alone has to spread the rest of baihua itself. The merged body comes last and wins over a report
 * given in changes.
 */
function draw(body: Partial<MingshuReportBody> = {}, changes: Partial<MingshuReportData> = {}) {
  render(<MingshuLiteReport report={{ ...sample, ...changes, report: { ...sample.report, ...body } }} />)
}

test('a full report shows every card, in order', () => {
  draw()
  expect(cards()).toEqual([
    ...['东方人格画像', '五行能量', '神煞', '财富', '健康', '婚姻', '流年趋势图', '近岁叮嘱', '诗歇'],
  ])
  expect(screen.getByText('36–45岁(虚岁) · 现行此运')).toBeTruthy()
  expect(screen.getByText('留些凉夜听松风')).toBeTruthy()
})

test('what is said about wealth begins and ends with its words', () => {
  draw({ baihua: { ...sample.report.baihua, geju: ' 财来有路\n' } })
  expect(screen.getByText('财来有路').textContent).toBe('财来有路')
})

test('a report with nothing but pillars shows whose they are', () => {
  const { year, month, day, time } = sample.richChart
  // Cards read fields such as baihua.geju without a guard, so this passes only if the parser fills
  // them in for a reading that has nothing but an empty prose.
  const bare = parseMingshuReport({ richChart: { year, month, day, time }, report: { prose: {} } })
  render(<MingshuLiteReport report={bare} headerTitle="生辰报告" headerBadge="精简版" />)
  expect(cards()).toEqual(['东方人格画像', '五行能量'])
  expect(screen.getByText('命主')).toBeTruthy()
  expect(screen.getByText('精简版')).toBeTruthy()
})

test('trades without words about wealth, and signs without words about marriage, have no card', () => {
  const { baihua } = sample.report
  draw({
    baihua: { ...baihua, geju: ' ' },
    topics: {
      study: null,
      career: { paras: [], yiye: [{ elements: ['金'], words: ['金融'] }] },
      marriage: { paras: [' '], heHun: { yi: ['狗'], ji: [] } },
      body: null,
      quBi: null,
    },
  })
  expect(cards()).not.toContain('财富')
  expect(cards()).not.toContain('婚姻')
})

// A blank tip takes its heading with it, and the single tip of an old report stands under this
// year. The numbers come from generatedAt, so the unreadable 'x' leaves headings without them.
test.each([
  { name: 'both', tips: { tipThisYear: '慢', tipNextYear: '稳' }, heads: ['2026今年', '2027明年'] },
  { name: 'next year alone', tips: { tipThisYear: ' ' }, heads: ['2027明年'] },
  { name: 'an old report', tips: { tipThisYear: '', tipNextYear: '', tip: '慢' }, heads: ['2026今年'] },
  { name: 'a report without a time', tips: {}, generatedAt: 'x', heads: ['今年', '明年'] },
])('tips of $name stand under their years', ({ tips, heads, generatedAt = sample.generatedAt }) => {
  draw(tips, { generatedAt })
  const shown = screen.getAllByRole('heading', { level: 3 }).map(({ textContent }) => textContent)
  // Other cards may have level 3 headings too, so only those ending in 年 are compared.
  expect(shown.filter(text => text?.endsWith('年'))).toEqual(heads)
})

test('years stand in their order; one alone draws no line', () => {
  // The cast spares checks for undefined, as never fits wherever a note is expected. It relies on
  // the sample having at least three notes.
  const [first, second, third] = sample.report.liuNianNotes as [never, never, never]
  draw({ liuNianNotes: [third, first, second] })
  // The shuffled notes come out rising as 2026, 2027, 2029; the last two matches stand further
  // down the page.
  expect(screen.getAllByText(/^20\d\d$/).map(({ textContent }) => textContent)).toEqual([
    ...['2026', '2027', '2029', '2026', '2027'],
  ])
  cleanup()
  const decade = Array.from({ length: 11 }, (_, index) => ({
    year: 2026 + index,
    tone: 'good' as const,
    tags: [],
    note: '',
  }))
  draw({ liuNianNotes: decade })
  // With eleven years the labels have two digits, 26 to 36, and the pattern must find each of
  // them.
  expect(screen.getAllByText(/^[23]\d$/)).toHaveLength(11)
  cleanup()
  draw({ liuNianNotes: [first] }, { generatedAt: '' })
  expect(cards()).not.toContain('流年趋势图')
})
