/*
 * Reduces an artifact from the API to the few facts that the card of a locked report shows.
 * Optional facts that are missing or unusable leave no key behind, instead of one set to
 * undefined.
 */
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { isText } from '@/shared/isText.ts'
import { textOf } from '@/shared/looseFields.ts'
import {
  guanxiangReportTitle,
  parseReportAccess,
  type ReportAccessStatus,
  type ReportType,
  reportTitleForSkillId,
} from '@/shared/reports/reportTypes.ts'

/**
 * Used when neither title lookup knows the skill, as with 'skill.new' or no name at all.
 */
export const FALLBACK_REPORT_TITLE = '术书'

/** What may be told about a report that isn't unlocked yet. */
export interface LockedReportSummary {
  artifactId: string
  skillName: string
  title: string
  subjectLabel?: string
  generatedAt?: string
  reportType?: ReportType
  accessStatus?: ReportAccessStatus
}

/** Null for a report that can be read: only `true` locks one. */
export function lockedReportInfo(artifact: ReportArtifact): LockedReportSummary | null {
  // The `?.` also lets a null artifact end here with null.
  if (artifact?.locked !== true) return null
  const { subjectLabel, generatedAt } = artifact
  const skillName = textOf(artifact.skillName)
  // Type and status are taken together or not at all.
  const access = parseReportAccess(artifact)
  return {
    artifactId: textOf(artifact.artifactId),
    skillName,
    title: guanxiangReportTitle(skillName) ?? reportTitleForSkillId(skillName) ?? FALLBACK_REPORT_TITLE,
    ...(isText(subjectLabel) && { subjectLabel }),
    ...(isText(generatedAt) && { generatedAt }),
    ...(access && { reportType: access.reportType, accessStatus: access.status }),
  }
}
