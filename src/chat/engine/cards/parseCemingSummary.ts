import { isSixLines } from '@/shared/charts/isSixLines.ts'
import { wordsOf } from '@/shared/looseFields.ts'
import { asPlainObject, isNonBlankString, isPlainObject, type PlainObject } from '@/shared/values.ts'

/** The short reading of a name, for its card. */
export interface CemingSummary {
  name: string
  /** The trigrams of the given name and of what it turns into. */
  benKey: string
  bianKey: string
  hexName: string
  trendTag: string
  toneImg: string
  toneTone: string
  /** The moving line, when it is the second one. */
  dong: 0 | 2
  /** Six lines from the bottom up, or none. */
  lines: number[]
}

export function parseCemingSummary(payload: unknown): CemingSummary | null {
  const fields = asPlainObject(payload)
  if (!fields) return null
  const source = asPlainObject(fields.soul) ?? asPlainObject(fields.recap) ?? fields
  const { name, benKey, bianKey, hexName, dong, lines } = source
  if (
    !isNonBlankString(name) ||
    !isNonBlankString(benKey) ||
    !isNonBlankString(bianKey) ||
    !isNonBlankString(hexName)
  )
    return null
  const tone = asPlainObject(source.tone)
  return {
    name,
    benKey,
    bianKey,
    hexName,
    trendTag: wordsOf(source.trendTag) || wordsOf(asPlainObject(source.trend)?.tag),
    toneImg: wordsOf(tone?.img),
    toneTone: wordsOf(tone?.tone),
    dong: dong === 2 ? 2 : 0,
    lines: isSixLines(lines) ? lines : [],
  }
}

/** Marks a summary that was put together from the finished ritual of a name. */
const CEMING_SUMMARY_FALLBACK_KEY = '__cemingSummaryFallback'

/** The summary in the result of a finished name ritual, with the key to its report. */
export function cemingSummaryFromPayload(payload: unknown): PlainObject | null {
  const { skillId, ritualDone, artifactId, summary } = asPlainObject(payload) ?? {}
  if (skillId !== 'skill.ceming' || ritualDone !== true) return null
  const source = asPlainObject(asPlainObject(summary)?.ceming) ?? summary
  if (!isNonBlankString(artifactId) || !isPlainObject(source) || !parseCemingSummary(source)) return null
  const { name } = source
  return {
    ...source,
    reportOpenKey: { artifactId, ...(isNonBlankString(name) && { name }) },
    [CEMING_SUMMARY_FALLBACK_KEY]: true,
  }
}

/** Whether it only stands in for a report that was written from one of these casts. */
export function isCemingSummaryOf(payload: unknown, castArtifactIds: ReadonlySet<unknown>): boolean {
  const { reportOpenKey, [CEMING_SUMMARY_FALLBACK_KEY]: isFallback } = asPlainObject(payload) ?? {}
  return isFallback === true && castArtifactIds.has(asPlainObject(reportOpenKey)?.artifactId)
}
