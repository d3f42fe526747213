import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { recordsOf, textFields, textOf } from '@/shared/looseFields.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'
import { parseZeshiNarrative } from '@/shared/zeshi/parseZeshiNarrative.ts'
import { parseZeshiResult, type ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'

export interface ZeshiReportData {
  rz: ZeshiResult
  /** What the master says about the days; may be empty. */
  narrative: string
  /** The cast that the report was written from. */
  sourceArtifactId: string | null
  /** The days are those of a new cast, to which the words are still being written. */
  isRewriting?: boolean
}

/** Throws what the page shows when the report is of another kind or incomplete. */
export function zeshiReportFromArtifact(artifact: ReportArtifact): ZeshiReportData {
  const report = parseZeshiNarrative(artifact)
  const rz = readZeshiResult(report?.rz)
  if (!report || !rz) throw new Error('择时报告内容不完整')
  return { ...report, rz }
}

/** A result whose lists hold nothing that its view can't draw; missing texts are empty. */
export function readZeshiResult(value: unknown): ZeshiResult | null {
  const result = parseZeshiResult(value)
  if (!result) return null
  const { recs, avoid, dali, cand, outside, genericNote } = result
  return {
    ...result,
    genericNote: textOf(genericNote),
    recs: recordsOf(recs).map(day => ({
      ...textFields(day, ['date', 'gz', 'lunar', 'book', 'you', 'level', 'badge', 'half']),
      hours: recordsOf(day.hours).map(hour => textFields(hour, ['hourZhi', 'time', 'god'])),
    })),
    avoid: recordsOf(avoid).map(day => textFields(day, ['date', 'gz', 'line'])),
    dali: recordsOf(dali).map(({ line, inWindow }) => ({ line: textOf(line), inWindow: inWindow === true })),
    cand: candidateOf(asPlainObject(cand)),
    outside: textFields(outside, ['line']),
  }
}

const candidateOf = (candidate: PlainObject | null) =>
  candidate
    ? {
        ...textFields(candidate, ['date', 'line', 'line2', 'timeLine', 'level', 'hourName', 'halfName']),
        rec: textFields(candidate.rec, ['gz', 'lunar']),
      }
    : undefined
