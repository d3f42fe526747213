/*
 * Describes this sort of report to the shared frame: its texts, how an artifact is read, and how
 * its cover is made. The cover model is built from data that read has returned.
 */
import type { ReportKind } from '../frame/ReportKind.ts'
import { capCoverText } from '../kit/capCoverText.ts'
import { type GuashuReportData, guashuReportFromArtifact } from './GuashuReportData.ts'

export const guashuReportKind: ReportKind<GuashuReportData> = {
  skillId: 'skill.liuyao',
  loadingText: '栖岩解象报告展开中…',
  failureText: '栖岩解象报告加载失败,请稍后再试。',
  withoutId: { text: '缺少报告档案标识,请从聊天里的卦成卡打开。', button: 'retry' },
  read: guashuReportFromArtifact,
  sharing: { canvasId: 'report-cover-guashu-cv', coverModel: guashuCoverModel, hasPdf: true },
}

function guashuCoverModel({ primary }: GuashuReportData) {
  const guaName = capCoverText(primary.name, 8)
  // An empty name spreads nothing, so the model then has no guaName key at all.
  return { kind: 'guashu', title: '栖岩解象报告', ...(guaName && { guaName }) }
}
