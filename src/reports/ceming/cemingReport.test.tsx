/*
 * Checks which bodies the parser accepts, what it makes of their parts, and what the drawn report
 * then says. Most cases spread the complete body and change a field or two, so that a failure
 * points to the change. The parser tests compare returned data; the last two go through draw,
 * which parses and renders, and then look at the document. What is rendered is removed after each
 * test.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { CemingReport } from './CemingReport.tsx'
import { cemingReportFromArtifact, parseCemingReportBody } from './parseCemingReport.ts'

afterEach(cleanup)

const hexagram = { name: '林见山', benKey: '兑', bianKey: '震', hexName: '泽雷随' }
const topic = { key: 'love', label: '感情', quote: '话要说到', detail: '把担心说出来。' }
const reading = { personalityQuote: '像泽一样', personality: ['和悦。'], fortuneTopics: [topic] }
const whole = { ...hexagram, ...reading }
/**
 * The two fortune texts show that the later one wins, and the blank trigrams text must count as
 * missing.
 */
const sections = [
  { kind: 'fortune', body: '旧运' },
  { kind: 'strokes', body: '笔画' },
  { kind: 'fortune', body: '新运' },
  { kind: 'trigrams', body: ' ' },
]

// The first two have usable sections and fail on the hexagram fields alone. The third has no
// sections to fall back on once its topic is dropped for the capital in its key.
test.each([
  { flaw: 'with a blank name', body: { ...whole, name: ' ', sections } },
  { flaw: 'without a hexagram', body: { ...whole, hexName: undefined, sections } },
  { flaw: 'without a topic that holds', body: { ...whole, fortuneTopics: [{ ...topic, key: 'Love' }] } },
  { flaw: 'of blank sections', body: { ...hexagram, sections: [{ kind: 'fortune', body: '' }, 'x'] } },
  { flaw: 'that is a list', body: [whole] },
])('a report $flaw is refused', ({ body }) => {
  // The report lies one level down, in the body of the artifact's body.
  const artifact = { artifactId: 'a', body: { body } } as unknown as ReportArtifact
  expect(() => cemingReportFromArtifact(artifact)).toThrow('该档案不是解名报告或数据不完整，无法展开。')
})

// One missing part gives up the whole reading, so the quote comes out empty even where the body
// has one. With trigrams blank and no character section, the fortune text 新运 fills the
// personality.
test('a report in sections stands in for one whose quote, character or topics are missing', () => {
  for (const missing of ['personalityQuote', 'personality', 'fortuneTopics']) {
    expect(parseCemingReportBody({ ...whole, [missing]: undefined, sections })).toMatchObject({
      name: '林见山',
      personalityQuote: '',
      personality: ['新运'],
      fortuneIntro: '新运',
      charSummary: '笔画',
      fortuneTopics: [],
    })
  }
})

test('entries that don’t hold are dropped, the others keep their order', () => {
  const row = { yang: true, move: 'yes', src: '上爻' }
  const side = { label: '兑', rows: [row, row, row] }
  const report = parseCemingReportBody({
    data: {
      ...whole,
      fortuneTopics: [topic, { ...topic, detail: ' ' }, null, topic],
      charMeanings: [{ ch: '林', meaning: '双木' }, { ch: '见' }],
      hexDiagram: { hexName: '泽雷随', ganci: '', ben: side, bian: side },
      pointers: { strength: '稳', weakness: '慢' },
      gender: 'Male',
      age: 0,
    },
  })
  // The equal topics both stay, since duplicates aren't removed. The pointers lack thisPhase and
  // become null as a whole, and 'yes' isn't true, so the line doesn't move. An age of 0 is kept.
  expect(report).toMatchObject({
    fortuneTopics: [topic, topic],
    charMeanings: [{ ch: '林', meaning: '双木' }],
    hexDiagram: { ganci: undefined, ben: { rows: [{ yang: true, move: false }, {}, {}], note: '' } },
    pointers: null,
    gender: null,
    age: 0,
  })
  // Two lines in one half cost the whole diagram, and an age written as text isn't converted.
  const halved = { hexName: '泽雷随', ben: side, bian: { ...side, rows: [row, row] } }
  expect(parseCemingReportBody({ ...whole, age: '29', hexDiagram: halved })).toMatchObject({
    age: null,
    hexDiagram: null,
  })
})

test('the day of measuring is that in China', () => {
  // 17:30 in UTC is 01:30 on the next day in China, hence 4 May below. A day written in the report
  // goes before this one.
  const artifact = (body: object, generatedAt: unknown = ' 2026-05-03T17:30:00Z ') =>
    ({ artifactId: 'a', generatedAt, body: { body } }) as unknown as ReportArtifact
  expect(cemingReportFromArtifact(artifact(whole)).measuredAt).toBe('2026-05-04')
  expect(cemingReportFromArtifact(artifact({ ...whole, measuredAt: '2026-05-01' })).measuredAt).toBe(
    '2026-05-01',
  )
  expect(cemingReportFromArtifact(artifact(whole, 1777829400000)).measuredAt).toBe('')
})

/**
 * Undefined when the part isn't drawn, empty when it is drawn without text; the last test tells
 * the two apart.
 */
const textOf = (id: string) => screen.queryByTestId(`name-report-${id}`)?.textContent

function draw(changes: object = {}) {
  const data = parseCemingReportBody({ ...whole, ...changes })
  if (data) render(<CemingReport data={data} />)
}

// An age of 0 must show, so a plain truth test on the age would break the third case.
test.each([
  { given: {}, meta: undefined, gloss: '泽雷随' },
  { given: { gender: 'female' }, meta: '女', gloss: '泽雷随' },
  { given: { age: 0 }, meta: '0岁（立春年龄）', gloss: '泽雷随 · 0 岁' },
  { given: { gender: 'male', age: 36 }, meta: '男 · 36岁（立春年龄）', gloss: '泽雷随 · 36 岁' },
])('of a person with $given the report says $meta', ({ given, meta, gloss }) => {
  draw(given)
  expect(textOf('meta')).toBe(meta)
  expect(screen.getByText(gloss)).toBeTruthy()
})

test('a report shows only the parts it has', () => {
  draw({ trendTag: '随', charSummary: '三才相接' })
  expect(textOf('gua')).toBe('本命「兑」· 变「震」→「泽雷随」 · 随')
  expect(textOf('charmeanings')).toBe('名 字 字 义三才相接')
  expect([textOf('jiafa'), textOf('pointers')]).toEqual([undefined, undefined])
  // Without this the first report would stay in the document, and a look-up that finds two matches
  // throws.
  cleanup()
  draw({ personalityQuote: '', sections })
  expect([textOf('quote'), textOf('fortune-love')]).toEqual(['', undefined])
})
