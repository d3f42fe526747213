/*
 * Checks the way from a server artifact to what the report shows: guashuReportFromArtifact refuses
 * or normalises the artifact, then the board, the trigram facts and the sentences are built from
 * the result. The fixtures form one valid report, and the helpers replace single parts of it, so a
 * case differs from a good report only in what it names. The parsed primary hexagram is shared by
 * the later tests, which copy it instead of changing it.
 */
import { expect, test } from 'vitest'
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { guashuReportFromArtifact } from './GuashuReportData.ts'
import { buildHexagramBoard, type HexagramData } from './hexagramLines.ts'
import { castMethodText, divinationTimeText, movingLineSentence, shiYingText } from './hexagramSentences.ts'
import { trigramInfo } from './trigramInfo.ts'

/**
 * Lines and relations run from the bottom: 1, 0, 1 make 离 below and 1, 0, 0 make 震 above. The
 * asker, the matter and the moving line stand on three different lines, so that each can be told
 * apart on the board.
 */
const hexagram = {
  lines: [1, 0, 1, 1, 0, 0],
  name: '雷火丰',
  yao: ['官鬼', '父母', '妻财', '兄弟', '子孙', '妻财'].map(qin => ({ qin })),
  shi: 3,
  ying: 6,
  dong: 2,
  trend: { tag: '盛', text: '日中则昃。' },
  up: '震',
  lo: '离',
  upWx: '木',
  loWx: '火',
}
/**
 * The changed hexagram has dong 0, which matches no line because places start at 1.
 */
const cast = {
  question: '能成吗？',
  primary: hexagram,
  changed: { ...hexagram, dong: 0 },
  primaryText: { judgment: '亨。' },
  changedText: {},
}
const reading = { jieGua: ['甲'], heGuan: '' }

const artifact = (changes: Partial<ReportArtifact> = {}): ReportArtifact => ({
  artifactId: 'a',
  skillName: 'skill.liuyao',
  artifactKind: 'deliverable',
  locked: false,
  generatedAt: '2026-05-03T06:22:05Z',
  recomputed: cast,
  body: { body: reading },
  safety: { verdict: 'pass' },
  ...changes,
})
/**
 * The changes replace whole fields: a new trend drops the old tag and text together.
 */
const withPrimary = (changes: object) =>
  artifact({ recomputed: { ...cast, primary: { ...hexagram, ...changes } } })
const withReading = (changes: object) => artifact({ body: { body: { ...reading, ...changes } } })

// Each row spoils one thing, and all of them end in the same message. A list of paragraphs with
// nothing but an empty text counts as having none.
test.each([
  { flaw: 'of another skill', report: artifact({ skillName: 'skill.bazi' }) },
  { flaw: 'that is no deliverable', report: artifact({ artifactKind: 'draft' }) },
  { flaw: 'without its safety check', report: artifact({ safety: undefined }) },
  { flaw: 'without a cast', report: artifact({ recomputed: null }) },
  { flaw: 'with five lines', report: withPrimary({ lines: [1, 0, 1, 1, 0] }) },
  { flaw: 'whose moving line is a text', report: withPrimary({ dong: '2' }) },
  { flaw: 'whose asker stands beyond the lines', report: withPrimary({ shi: 7 }) },
  { flaw: 'without a tag of its trend', report: withPrimary({ trend: {} }) },
  { flaw: 'without an opening paragraph', report: withReading({ jieGua: [''] }) },
  { flaw: 'without a verdict', report: withReading({ heGuan: 7 }) },
])('a report $flaw is refused', ({ report }) => {
  expect(() => guashuReportFromArtifact(report)).toThrow('该档案不是栖岩解象报告或数据不完整,无法展开。')
})

test('what a report may lack stays absent, what its view counts on is there', () => {
  // Only the tag of a trend is required; without a text it becomes the trendText. Empty yao
  // entries still give six lines, since whole or broken is read from lines and the relation falls
  // back to "".
  const bare = withPrimary({ yao: Array(6).fill(null), trend: { tag: '盛' }, up: undefined })
  expect(guashuReportFromArtifact(bare)).toMatchObject({
    primary: { up: '', trendText: '盛', yao: hexagram.lines.map(line => ({ yang: line === 1, qin: '' })) },
    primaryText: { judgment: '亨。', movingLineText: undefined },
    daTiConditional: undefined,
  })
  // Paragraphs and quotations differ in how they treat blanks: among the paragraphs a text of two
  // spaces stays and only the empty one and the number go, while a blank judgment becomes
  // undefined.
  const read = guashuReportFromArtifact(
    withReading({ jieGua: ['', '  ', 7, '甲'], jingwenQiyan: { judgment: '  ', movingLine: '乙' } }),
  )
  expect(read).toMatchObject({
    jieGua: ['  ', '甲'],
    jingwenQiyan: { judgment: undefined, movingLine: '乙' },
  })
})

const { primary } = guashuReportFromArtifact(artifact())

test('the board runs from the top line down, and 世 and 应 take the place of the relation', () => {
  const { rows } = buildHexagramBoard(primary)
  expect(
    rows.map(({ circled, posName, gong, isDong }) => `${circled}${posName} ${gong}${isDong ? ' 动' : ''}`),
  ).toEqual(['⑥上六 应', '⑤六五 子孙', '④九四 兄弟', '③九三 世', '②六二 父母 动', '①初九 官鬼'])
})

// When 坎 and 离 meet, the upper one is yang and the lower yin. Beside a fixed trigram they take the
// opposite polarity: over 乾, which is yang, 坎 is yin with 6. A partner outside the eight counts as
// not yang, so 坎 becomes yang with 1.
test.each([
  { up: '坎', lo: '离', shown: '坎阳1 离阴2' },
  { up: '离', lo: '坎', shown: '离阳7 坎阴6' },
  { up: '坎', lo: '乾', shown: '坎阴6 乾阳9' },
  { up: '坤', lo: '离', shown: '坤阴10 离阳7' },
  { up: '坎', lo: '？', shown: '坎阳1 ？null' },
])('$up over $lo', ({ up, lo, shown }) => {
  const cards = [trigramInfo(up, '', lo, true), trigramInfo(lo, '', up, false)]
  expect(cards.map(({ name, yinYang, xs }) => `${name}${yinYang}${xs}`).join(' ')).toBe(shown)
})

// The cases sit on both sides of the borders at 23:00 and 1:00, and on both sides of midnight
// within 子.
test.each([
  { time: [22, 59], branch: '亥' },
  { time: [23, 30], branch: '子' },
  { time: [0, 30], branch: '子' },
  { time: [1, 0], branch: '丑' },
])('$time falls into the hour of $branch', ({ time: [hour, minute], branch }) => {
  // Built from local parts, month 4 being May, so the expected hour holds in any time zone. The
  // date stays the 3rd even at 23:30, though 子 has begun.
  const local = new Date(2026, 4, 3, hour, minute, 5).toISOString()
  expect(divinationTimeText(local)).toMatch(new RegExp(`^2026-05-03　\\d\\d:\\d\\d:05　·　${branch}时$`))
})

// One dice number alone is treated like none. An empty relation takes its whole clause with it,
// punctuation included.
test('sentences leave out what nobody cast or knows', () => {
  const unrelated: HexagramData = { ...primary, yao: primary.yao.map(({ yang }) => ({ yang, qin: '' })) }
  expect(castMethodText({ ...primary, shiNum: 4 })).toBe('两钱六掷、自下而上成卦。')
  expect(castMethodText({ ...primary, shiNum: 4, dongNum: 2 })).toBe(
    '两钱六掷、自下而上成卦、掷骰安世（得 4）、定动（得 2，自应起数）。',
  )
  expect(shiYingText(primary)).toContain('应居第 上 爻，正临「妻财」宫——即所问之人事。')
  expect(shiYingText(unrelated)).toContain('应居第 上 爻——即所问之人事。')
  expect(movingLineSentence(primary)).toBe('动在第 二 爻 · 六二，临「父母」宫。')
  expect(movingLineSentence(unrelated)).toBe('动在第 二 爻 · 六二。')
})
