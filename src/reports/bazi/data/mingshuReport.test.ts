/*
 * Checks the report parsers, and the small text and year helpers beside them, against one sample
 * report. The sample is split into chart, reading and remaining frame fields; artifact() puts them
 * back together in the shape of a ReportArtifact, so a test names only the fields it changes.
 */
import { expect, test } from 'vitest'
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { sampleMingshuReport } from '../sample/sampleMingshuReport.ts'
import { birthLine } from './birthLine.ts'
import type { StrengthAssessment } from './MingshuReportData.ts'
import { parseMingshuReport, toMingshuReportData } from './parseMingshuReport.ts'
import { currentLuckPeriod, reportYear } from './reportYear.ts'
import { strengthLabel } from './strengthLabel.ts'
import { usefulElements } from './usefulElements.ts'

const { richChart, report, ...frame } = sampleMingshuReport
/**
 * Written out again and not imported, so that a change to the parser's own text shows up here.
 */
const NOT_A_BIRTH_REPORT = '该档案不是生辰报告或数据不完整,无法展开。'

const artifact = (changes: Partial<ReportArtifact> = {}): ReportArtifact => ({
  artifactId: 'a',
  skillName: 'skill.bazi',
  artifactKind: 'deliverable',
  locked: false,
  generatedAt: frame.generatedAt,
  subjectLabel: '',
  recomputed: richChart,
  body: { body: report },
  safety: { verdict: 'pass' },
  ...changes,
})

test('a whole report comes through unchanged, however it was sent', () => {
  const whole = { ...frame, artifactId: 'a' }
  expect(parseMingshuReport({ ...whole, richChart, report })).toEqual({ ...whole, richChart, report })
  expect(toMingshuReportData(artifact())).toMatchObject({ richChart, report, artifactId: 'a' })
  // The artifact carries an empty label, which the parser turns into undefined.
  expect(toMingshuReportData(artifact()).subjectLabel).toBeUndefined()
})

// Each case breaks one condition for a report: the safety record, the inner body that holds the
// reading, or the four pillars. The hexagram has neither pillars nor any of the three parts that
// make a reading.
test.each([
  { name: 'no safety record', changes: { safety: null } },
  { name: 'no reading', changes: { body: { bodyKind: 'x' } } },
  { name: 'a pillar missing', changes: { recomputed: { ...richChart, time: undefined } } },
  {
    name: 'a hexagram instead of a chart',
    changes: { recomputed: { question: '', primary: {} }, body: { body: { jieGua: ['一'] } } },
  },
])('$name: the reader is told instead of shown an empty page', ({ changes }) => {
  expect(() => toMingshuReportData(artifact(changes))).toThrow(NOT_A_BIRTH_REPORT)
})

test('views can count on lists and texts that the server left out', () => {
  const { gan, zhi } = richChart.day
  const pillar = { gan, zhi }
  const bare = parseMingshuReport({
    richChart: { year: pillar, month: pillar, day: pillar, time: pillar, wuxingCount: { huo: '3' } },
    report: {
      prose: { geju: 'no list' },
      liuNianNotes: [{ year: '2026', tone: 'great' }, { tone: 'good' }, 7],
    },
  })
  expect(bare.report.prose).toMatchObject({ geju: [], liuqin: { fumu: [] } })
  // The text '2026' becomes a number and the unknown tone becomes neutral. The second note has no
  // year and 7 is no record, so both are gone.
  expect(bare.report.liuNianNotes).toEqual([{ year: 2026, tone: 'neutral', tags: [], note: '' }])
  expect(bare.report.topics).toBeUndefined()
  expect(bare.richChart).toMatchObject({ daYun: [], wuxingCount: { huo: 3, tu: 0 } })
})

test('each element decides on its own whether it is weighted', () => {
  const wuxingCount = { jin: 1, mu: 2, shui: 2, huo: 4, tu: 3, weighted: { jin: 1.5 } }
  const { richChart: chart } = parseMingshuReport({ richChart: { ...richChart, wuxingCount }, report })
  // Only jin has a weighted value, 1.5 in place of 1; the others keep their plain counts.
  expect(chart.wuxingCount).toEqual({ jin: 1.5, mu: 2, shui: 2, huo: 4, tu: 3 })
})

test('a report goes by the year in which it was written', () => {
  expect(['2026-06-05T00:00:00.000Z', '', 'soon'].map(reportYear)).toEqual([2026, undefined, undefined])
  // 丁亥 starts in 2026 and lasts ten years, so 2035 is its last year and 2025 still belongs to 丙戌.
  const periods = [2025, 2026, 2035, undefined].map(year => currentLuckPeriod(richChart, year)?.ganZhi)
  expect(periods).toEqual(['丙戌', '丁亥', '丁亥', undefined])
})

// A listed verdict wins over the score, even 'wubing' with its empty label. With no verdict the
// sign of the score decides, and 0 gives no label. A resolution other than 'engine' ends it before
// either is looked at.
test.each<[Partial<StrengthAssessment>, string]>([
  [{ verdict: 'ruo', score: 70 }, '身弱'],
  [{ verdict: 'wubing', score: 70 }, ''],
  [{ score: -5 }, '身弱'],
  [{ score: 0 }, ''],
  [{ resolution: 'deferred', score: 40 }, ''],
])('the strength %o is called "%s"', (strength, label) => {
  const wangShuai = { resolution: 'engine', verdict: '', deferReason: '', ...strength }
  expect(strengthLabel({ wangShuai })).toBe(label)
})

// 壬水 repeats 水, the blank is skipped, and 金水 counts as 金 because that comes first. 调候 names no
// element, so it stands for itself, trimmed and with an empty key.
test('useful elements are named once, by their first character', () => {
  const notes = ['水', '壬水', ' ', '金水', '调候 '].map(element => ({ element, note: '' }))
  expect(usefulElements(notes)).toEqual([
    { char: '水', key: 'shui' },
    { char: '金', key: 'jin' },
    { char: '调候', key: '' },
  ])
})

// In the third line the lunar date is nothing but a year, so the whole lunar part goes and takes
// 午时 with it. In the fourth, empty branches drop both the 时 and the zodiac.
test('the birth line leaves out what is unknown', () => {
  const lines = [
    birthLine(richChart),
    birthLine(richChart, { separator: ' ｜ ', labelGap: ' ' }),
    birthLine({ ...richChart, birthMinute: null, lunarDate: '二〇二〇年' }),
    birthLine({
      ...richChart,
      birthHour: null,
      lunarDate: '闰五月十八',
      time: { zhi: '' },
      year: { zhi: '' },
    }),
  ]
  expect(lines).toEqual([
    '公历 1990-07-10 12:00 · 农历五月十八 午时 · 生肖马',
    '公历 1990-07-10 12:00 ｜ 农历 五月十八 午时 ｜ 生肖 马',
    '公历 1990-07-10 12时 · 生肖马',
    '公历 1990-07-10 · 农历闰五月十八',
  ])
})
