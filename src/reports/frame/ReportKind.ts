import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import type { SkillId } from '@/shared/reports/reportTypes.ts'
import type { LockedReportSummary } from './locked/lockedReportInfo.ts'

/** What a report page shows. */
export type ReportState<Data> =
  | { kind: 'loading' }
  /** A text in the place of the report, with at most one way on. */
  | { kind: 'notice'; text: string; button?: 'retry' | 'back' }
  | { kind: 'locked'; info: LockedReportSummary }
  | { kind: 'shown'; data: Data }

/** What a shared report shows of itself before it is opened; the kinds have their own. */
export interface ReportCoverModel {
  kind: string
  title: string
}

/** What tells the report page of one kind from the others. */
export interface ReportKind<Data> {
  skillId: SkillId
  loadingText: string
  /** For a failure that doesn't explain itself. */
  failureText: string
  /** Where the address names no report and the kind has none to show; else the failure text stands there. */
  withoutId?: Omit<Extract<ReportState<Data>, { kind: 'notice' }>, 'kind'>
  /** Under 重试 stands another way, back to the chat. */
  offersChat?: boolean
  /** Throws an error with the user's text when the artifact isn't a whole report of this kind. */
  read(artifact: ReportArtifact): Data
  /** Absent where a report can't be passed on. */
  sharing?: ReportSharingKind<Data>
  /** How far the floating buttons stand above the bottom, in design pixels. */
  bottomOffsets?: { share: number; ask: number }
  /** A report that is shown stays so while it loads again, and when that fails. */
  staysWhileLoading?: boolean
  /**
   * Leaves no quote in the chat, and questions about it are asked in the conversation that the user is in. Only where
   * it was opened alone it leads to the one that it came from.
   */
  isApartFromChat?: boolean
}

export interface ReportSharingKind<Data> {
  canvasId: string
  coverModel(data: Data, query: Readonly<Record<string, string>>): ReportCoverModel
  hasPdf?: boolean
}
