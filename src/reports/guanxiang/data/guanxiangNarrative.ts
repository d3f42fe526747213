/*
 * Reads the older, titled-text form of a face or palm report from loosely typed data.
 * `guanxiangReportFromArtifact` unwraps an artifact and turns each way of failing into a message,
 * while `readGuanxiangNarrative` does the reading and answers null instead. Bad sections and
 * anchors are left out one by one; the report fails only when its kind is unknown or no section
 * remains.
 */
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { optionalText, trimmedText } from '@/shared/looseFields.ts'
import {
  GUANXIANG_REPORT_TITLE,
  GUANXIANG_SKILL_ID,
  guanxiangBranchOfNarrative,
  guanxiangReportTitle,
} from '@/shared/reports/reportTypes.ts'
import { asPlainObject, isOneOf, type PlainObject } from '@/shared/values.ts'
import type { GuanxiangNarrativeReport, PhotoAnchor } from './GuanxiangReportData.ts'
import { isPhotoPoint, readEntries } from './guanxiangFields.ts'

/** Throws what the page shows when this isn't a face or palm report, or has no text. */
export function guanxiangReportFromArtifact(artifact: ReportArtifact): GuanxiangNarrativeReport {
  const content = asPlainObject(artifact.body)
  if (!content) throw new Error('该档案不是观相报告或数据不完整,无法展开。')
  const { bodyKind, body } = content
  // Checked ahead of the reading, so that a null from `readGuanxiangNarrative` below can only mean
  // that no section was usable.
  if (!guanxiangBranchOfNarrative(optionalText(bodyKind))) throw new Error('该档案不是观相报告,无法展开。')
  // The artifact's own `body` is the wrapper, so the inner `bodyKind` and `body` must come after
  // the spread to replace it.
  const report = readGuanxiangNarrative({ ...artifact, bodyKind, body })
  if (!report) throw new Error('观相报告数据不完整,无法展开。')
  return report
}

interface NarrativeSource {
  artifactId?: string
  skillName?: string
  subjectLabel?: string
  bodyKind?: unknown
  body?: unknown
}

/** Null for another kind of report, and for one without a section. */
export function readGuanxiangNarrative(source: NarrativeSource): GuanxiangNarrativeReport | null {
  // These defaults step in for undefined, not for null.
  const { artifactId = '', skillName = GUANXIANG_SKILL_ID, subjectLabel } = source
  const bodyKind = optionalText(source.bodyKind)
  const variant = guanxiangBranchOfNarrative(bodyKind)
  const payload = asPlainObject(source.body)
  // Empty strings pass, but a section whose text is the number 7 is dropped.
  const sections = readEntries(payload?.sections, ({ title, text }) =>
    typeof title === 'string' && typeof text === 'string' ? { title, text } : null,
  )
  if (!variant || sections.length === 0) return null
  return {
    artifactId,
    variant,
    title: guanxiangReportTitle(skillName, bodyKind) ?? GUANXIANG_REPORT_TITLE,
    sections,
    anchors: readEntries(payload?.anchors, narrativeAnchor),
    cardSummary: trimmedText(payload?.cardSummary),
    subjectLabel: subjectLabel || undefined,
  }
}

/** One bad point makes the whole anchor doubtful. */
function narrativeAnchor({ partName, side, points, displayNote }: PlainObject): PhotoAnchor | null {
  // An empty list has to be refused here, since `every` below would accept it.
  const hasPoints = Array.isArray(points) && points.length > 0
  // `side` and `displayNote` are checked but not handed on: a side of `'middle'` costs the anchor,
  // although a good side appears nowhere in the result.
  const isWhole =
    typeof partName === 'string' &&
    isOneOf(['left', 'right', 'none'], side) &&
    (displayNote === undefined || displayNote === null || typeof displayNote === 'string')
  if (!hasPoints || !isWhole) return null
  // `asPlainObject` goes first because `isPhotoPoint` uses `in`, which throws on a null or a
  // number.
  return points.every(point => asPlainObject(point) && isPhotoPoint(point))
    ? { part: partName, points }
    : null
}
