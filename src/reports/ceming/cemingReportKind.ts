/*
 * Gives the shared report frame what is particular to this report: its texts, the parser that
 * turns an artifact into data, and the cover for sharing.
 */
import type { ReportKind } from '../frame/ReportKind.ts'
import { capCoverText } from '../kit/capCoverText.ts'
import type { CemingReportData } from './CemingReportData.ts'
import { cemingReportFromArtifact } from './parseCemingReport.ts'

export const cemingReportKind: ReportKind<CemingReportData> = {
  skillId: 'skill.ceming',
  loadingText: '解名报告展开中…',
  failureText: '解名报告加载失败，请稍后再试。',
  withoutId: { text: '缺少报告标识，无法展开。', button: 'retry' },
  read: cemingReportFromArtifact,
  sharing: { canvasId: 'report-cover-ceming-cv', coverModel: cemingCoverModel },
  // Above the bar that makes the poster.
  bottomOffsets: { share: 96, ask: 158 },
}

function cemingCoverModel({ name, handle }: CemingReportData) {
  // The handle may be null. When no text comes out of it, the key is left out of the model instead
  // of being set empty.
  const cemingHandle = capCoverText(handle?.name, 12)
  return {
    kind: 'ceming',
    title: '栖岩解名报告',
    name: capCoverText(name, 16),
    ...(cemingHandle && { cemingHandle }),
  }
}
