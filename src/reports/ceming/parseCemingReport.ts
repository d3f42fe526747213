/*
 * Turns the loosely shaped body of an artifact into report data or refuses it.
 * cemingReportFromArtifact throws for the page, while parseCemingReportBody beneath it returns
 * null. The four hexagram texts and a reading are required; the reading comes from the full fields
 * or, failing that, from sections. The other parts fall back one by one to empty or null, so a bad
 * one doesn't cost the whole report.
 */
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { chinaDayText } from '@/shared/dateTexts.ts'
import { recordsOf, textOf, textsOf, wholeTexts, wordsOf } from '@/shared/looseFields.ts'
import { isGender } from '@/shared/Subject.ts'
import {
  asPlainObject,
  isFiniteNumber,
  isNonBlankString,
  isOneOf,
  isPlainObject,
  type PlainObject,
} from '@/shared/values.ts'
import {
  type CemingHandle,
  type CemingReading,
  type CemingReportData,
  FORTUNE_KEYS,
  type FortuneTopic,
} from './CemingReportData.ts'
import type { HexDiagramModel, HexGroupModel } from './HexDiagram.tsx'

/** Throws what the page shows when the report is of another kind or incomplete. */
export function cemingReportFromArtifact({ body, generatedAt }: ReportArtifact): CemingReportData {
  const report = parseCemingReportBody(asPlainObject(body)?.body)
  if (!report) throw new Error('该档案不是解名报告或数据不完整，无法展开。')
  // The day of generation fills in when the report names no day itself.
  return { ...report, measuredAt: report.measuredAt || chinaDayText(generatedAt) }
}

export function parseCemingReportBody(value: unknown): CemingReportData | null {
  const envelope = asPlainObject(value)
  // The fields may lie under body, under data or at the top, tried in that order. The first plain
  // object wins even if it is incomplete; the places aren't merged.
  const fields = asPlainObject(envelope?.body) ?? asPlainObject(envelope?.data) ?? envelope ?? {}
  const hexagram = wholeTexts(fields, ['name', 'benKey', 'bianKey', 'hexName'])
  const reading = parseReading(fields) ?? parseSections(fields.sections)
  if (!hexagram || !reading) return null
  // None of these can refuse the report. An age of 0 stays, while -1, NaN or the text '29' becomes
  // null.
  const { trendTag, handle, hexDiagram, gender, age, measuredAt } = fields
  return {
    ...hexagram,
    ...reading,
    trendTag: wordsOf(trendTag),
    handle: parseHandle(handle),
    hexDiagram: parseHexDiagram(hexDiagram),
    gender: isGender(gender) ? gender : null,
    age: isFiniteNumber(age) && age >= 0 ? age : null,
    measuredAt: wordsOf(measuredAt),
  }
}

function parseReading(fields: PlainObject): CemingReading | null {
  const personalityQuote = wordsOf(fields.personalityQuote)
  const personality = textsOf(fields.personality).filter(isNonBlankString)
  const fortuneTopics = recordsOf(fields.fortuneTopics)
    .map(parseFortuneTopic)
    .filter(topic => topic !== null)
  // Counted after the filtering, so a list with nothing but bad topics is as good as none. Null
  // sends the caller on to the sections.
  if (!personalityQuote || personality.length === 0 || fortuneTopics.length === 0) return null
  return {
    jiafaNote: wordsOf(fields.jiafaNote),
    charMeanings: recordsOf(fields.charMeanings)
      .map(one => wholeTexts(one, ['ch', 'meaning']))
      .filter(one => one !== null),
    charSummary: wordsOf(fields.charSummary),
    personalityQuote,
    personality,
    fortuneIntro: wordsOf(fields.fortuneIntro),
    fortuneTopics,
    pointers: wholeTexts(fields.pointers, ['strength', 'weakness', 'thisPhase']),
  }
}

/** Older reports are a list of texts, each of a kind. */
function parseSections(sections: unknown): CemingReading | null {
  // Blank bodies must go before the search by kind, or a blank later entry would hide a full
  // earlier one.
  const written = recordsOf(sections).filter(({ kind, body }) => typeof kind === 'string' && wordsOf(body))
  if (written.length === 0) return null
  // The last entry of a kind wins: 旧运 followed by 新运 gives 新运. A kind that isn't there gives an
  // empty text.
  const textOfKind = (wanted: string) => wordsOf(written.findLast(({ kind }) => kind === wanted)?.body)
  const fortuneIntro = textOfKind('fortune')
  // The personality is never an empty list: without these two it takes the fortune text, and
  // without that 其. Sections with strokes alone thus give ['其'].
  const personality = [textOfKind('trigrams'), textOfKind('character')].filter(Boolean)
  return {
    jiafaNote: '',
    charMeanings: [],
    charSummary: textOfKind('strokes'),
    personalityQuote: '',
    personality: personality.length > 0 ? personality : [fortuneIntro || '其'],
    fortuneIntro,
    fortuneTopics: [],
    pointers: null,
  }
}

/**
 * Needs the trigram and the name; the glyph and the picture may be empty.
 */
function parseHandle(value: unknown): CemingHandle | null {
  const { glyph, img } = asPlainObject(value) ?? {}
  const named = wholeTexts(value, ['trigram', 'name'])
  return named && { ...named, glyph: wordsOf(glyph), img: wordsOf(img) }
}

/**
 * The key must match one of FORTUNE_KEYS exactly, so 'Love' is dropped.
 */
function parseFortuneTopic(topic: PlainObject): FortuneTopic | null {
  const texts = wholeTexts(topic, ['label', 'quote', 'detail'])
  return texts && isOneOf(FORTUNE_KEYS, topic.key) ? { key: topic.key, ...texts } : null
}

/** Null when it can't be drawn whole. */
function parseHexDiagram(value: unknown): HexDiagramModel | null {
  const { ganci, ben, bian } = asPlainObject(value) ?? {}
  const named = wholeTexts(value, ['hexName'])
  const [benGroup, bianGroup] = [parseTrigramDiagram(ben), parseTrigramDiagram(bian)]
  // One bad half drops both, since HexDiagram draws them without checking.
  if (!named || !benGroup || !bianGroup) return null
  return { ...named, ganci: textOf(ganci) || undefined, ben: benGroup, bian: bianGroup }
}

function parseTrigramDiagram(value: unknown): HexGroupModel | null {
  const { rows, sym, img, note } = asPlainObject(value) ?? {}
  const labelled = wholeTexts(value, ['label'])
  // Four rows leave one in others, two leave bottom undefined, and a row that isn't an object is
  // null; each of these refuses the group.
  const [top, middle, bottom, ...others] = Array.isArray(rows) ? rows.map(parseTrigramRow) : []
  if (!labelled || !top || !middle || !bottom || others.length > 0) return null
  return {
    ...labelled,
    rows: [top, middle, bottom],
    sym: wordsOf(sym),
    img: wordsOf(img),
    note: wordsOf(note),
  }
}

/**
 * A flag counts when it is exactly true, so 'yes' or 1 reads as false. Missing flags don't refuse
 * the row.
 */
function parseTrigramRow(row: unknown) {
  if (!isPlainObject(row)) return null
  const { yang, move, src, srcCinn } = row
  return { yang: yang === true, move: move === true, src: textOf(src), srcCinn: srcCinn === true }
}
