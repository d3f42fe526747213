/*
 * Describes this kind of report to the shared frame: its texts, how an artifact is read and what
 * its share cover says. The cover model works on the same data that read returns.
 */
import type { ReportKind } from '../frame/ReportKind.ts'
import { capCoverText } from '../kit/capCoverText.ts'
import { type ZeshiReportData, zeshiReportFromArtifact } from './ZeshiReportData.ts'
import { zeshiWindowLabel } from './zeshiTexts.ts'

export const zeshiReportKind: ReportKind<ZeshiReportData> = {
  skillId: 'skill.zeshi',
  loadingText: '择时报告展开中…',
  failureText: '择时报告加载失败，请稍后再试。',
  withoutId: { text: '缺少择时报告标识，请从聊天里的择时卡片打开。', button: 'retry' },
  offersChat: true,
  staysWhileLoading: true,
  read: zeshiReportFromArtifact,
  sharing: { canvasId: 'report-cover-zeshi-cv', coverModel: zeshiCoverModel },
}

/**
 * A function declaration, because the constant above refers to it while the module is still
 * loading.
 */
export function zeshiCoverModel({ rz }: ZeshiReportData) {
  // The first recommended day gives the level; without one the candidate day does. Texts that come
  // out empty are left off the model.
  const zeshiLevel = capCoverText(rz.recs[0]?.level || rz.cand?.level, 6)
  const zeshiWindow = capCoverText(zeshiWindowLabel(rz), 16)
  return {
    kind: 'zeshi',
    title: '栖岩择时报告',
    ...(zeshiLevel && { zeshiLevel }),
    ...(zeshiWindow && { zeshiWindow }),
  }
}
