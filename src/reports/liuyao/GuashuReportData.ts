/*
 * Turns a loosely typed report artifact into the strict data that the report page draws.
 * guashuReportFromArtifact demands a complete report and throws otherwise; readGuashuReport needs
 * only a drawable hexagram and its texts, and returns null without them. Both rest on
 * isValidHexagram for the shape, with the range of the places tested separately. Optional texts
 * are reduced to undefined when blank, so the page can test them simply.
 */
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { textFields, textOf, textsOf } from '@/shared/looseFields.ts'
import { asPlainObject, isNonBlankString, isPlainObject, type PlainObject } from '@/shared/values.ts'
import type { HexagramData } from './hexagramLines.ts'

export interface GuashuReportData {
  question: string
  generatedAt: string
  /**
   * Always passed the range check, so its places can serve as line numbers from 1 to 6.
   */
  primary: HexagramData
  /** The hexagram's classical texts. */
  primaryText: { judgment?: string; movingLineText?: string }
  /** The same two in today's words. */
  jingwenQiyan: { judgment?: string; movingLine?: string }
  /** The opening paragraphs: what the hexagram says about the matter. */
  jieGua: string[]
  /** The verdict in one sentence; may be empty. */
  heGuan: string
  /**
   * Undefined when the source is blank or no string; the page then leaves out the whole box.
   */
  daTiConditional?: string
}

/** Throws what the page shows when the report is of another kind or incomplete. */
export function guashuReportFromArtifact(artifact: ReportArtifact): GuashuReportData {
  // The fallback to an empty object lets a malformed artifact fail the checks below and end in the
  // readable error, not in a TypeError from destructuring.
  const { skillName, artifactKind, recomputed, body, safety, generatedAt } = asPlainObject(artifact) ?? {}
  const cast = asPlainObject(recomputed) ?? {}
  const reading = asPlainObject(asPlainObject(body)?.body) ?? {}
  const isFinished = skillName === 'skill.liuyao' && artifactKind === 'deliverable' && Boolean(safety)
  // The changed hexagram is required but not handed on. An empty heGuan passes, as only its type
  // is tested.
  const isWhole =
    isValidHexagram(cast.changed) && Boolean(cast.changedText) && typeof reading.heGuan === 'string'

  const report = readGuashuReport(cast, reading, generatedAt)
  // A null report makes the optional chain undefined, so this one test covers both a missing
  // hexagram and a reading without paragraphs.
  if (!isFinished || !isWhole || !report?.jieGua.length) {
    throw new Error('该档案不是栖岩解象报告或数据不完整,无法展开。')
  }
  return report
}

/** Null without a hexagram that can be drawn. */
export function readGuashuReport(
  cast: PlainObject,
  reading: PlainObject,
  generatedAt: unknown,
): GuashuReportData | null {
  const { primary, primaryText } = cast
  // The shape comes first, because the range check reads three fields that only a valid hexagram
  // has. A place of 0, 7 or 2.5 ends in null.
  if (!isValidHexagram(primary) || !isOnItsLines(primary) || !primaryText) return null
  const classical = asPlainObject(primaryText)
  const vernacular = asPlainObject(reading.jingwenQiyan)
  return {
    question: textOf(cast.question),
    generatedAt: textOf(generatedAt),
    primary: hexagramData(primary),
    primaryText: {
      judgment: proseOrNone(classical?.judgment),
      movingLineText: proseOrNone(classical?.movingLineText),
    },
    jingwenQiyan: {
      judgment: proseOrNone(vernacular?.judgment),
      movingLine: proseOrNone(vernacular?.movingLine),
    },
    jieGua: textsOf(reading.jieGua).filter(Boolean),
    heGuan: textOf(reading.heGuan),
    daTiConditional: proseOrNone(reading.daTiConditional),
  }
}

/**
 * Just what isValidHexagram proves. Other fields stay unknown, as do the entries of both lists,
 * and must be read with care.
 */
interface SentHexagram extends PlainObject {
  lines: unknown[]
  name: string
  yao: unknown[]
  shi: number
  ying: number
  dong: number
  trend: { tag: string; text?: unknown }
}

/**
 * Checks the length of the lists but not their entries, and the type of the places but not their
 * range.
 */
export function isValidHexagram(value: unknown): value is SentHexagram {
  if (!isPlainObject(value)) return false
  const { lines, name, yao, shi, ying, dong, trend } = value
  return (
    [lines, yao].every(list => Array.isArray(list) && list.length === 6) &&
    typeof name === 'string' &&
    [shi, ying, dong].every(place => typeof place === 'number') &&
    typeof asPlainObject(trend)?.tag === 'string'
  )
}

/** The changed hexagram may lack them; the one that is drawn needs all three. */
const isOnItsLines = ({ shi, ying, dong }: SentHexagram) =>
  [shi, ying, dong].every(place => [1, 2, 3, 4, 5, 6].includes(place))

/**
 * lines and yao run in parallel: entry 0 of each describes the same line. Only the number 1 counts
 * as yang, so 0 or the text "1" gives false. Without a trend text its tag is shown, which the
 * guard has made certain to be a string.
 */
function hexagramData(sent: SentHexagram): HexagramData {
  const { name, lines, yao, shi, ying, dong, trend, shiNum, dongNum } = sent
  return {
    name,
    yao: yao.map((line, index) => ({
      yang: lines[index] === 1,
      qin: textOf(asPlainObject(line)?.qin),
    })),
    shi,
    ying,
    dong,
    trendText: textOf(trend.text) || trend.tag,
    ...textFields(sent, ['up', 'lo', 'upWx', 'loWx']),
    shiNum: numberOrNone(shiNum),
    dongNum: numberOrNone(dongNum),
  }
}

/**
 * Undefined keeps a missing number distinct from a real 0.
 */
const numberOrNone = (value: unknown) => (typeof value === 'number' ? value : undefined)
/**
 * Returns the text untrimmed; blanks count only for deciding whether there is any.
 */
const proseOrNone = (value: unknown) => (isNonBlankString(value) ? value : undefined)
