/*
 * Describes this kind of report to the shared frame: its messages, how an artifact is read and
 * what its share cover says. The read function throws on an incomplete report.
 */
import { HEPAN_RELATION_LABELS } from '@/shared/hepanRelations.ts'
import type { ReportKind } from '../frame/ReportKind.ts'
import { capCoverText } from '../kit/capCoverText.ts'
import { type HepanReportData, hepanReportFromArtifact } from './HepanReportData.ts'

export const hepanReportKind: ReportKind<HepanReportData> = {
  skillId: 'skill.hepan',
  loadingText: '合盘报告展开中…',
  failureText: '合盘报告加载失败，请稍后再试。',
  withoutId: { text: '缺少合盘报告参数，请从聊天里的合盘卡片打开。' },
  read: hepanReportFromArtifact,
  sharing: { canvasId: 'report-cover-hepan-cv', coverModel: hepanCoverModel },
}

function hepanCoverModel({ aName, bName, relation, zodA, zodB }: HepanReportData) {
  // Both animals or neither: a single one would not tell whose it is.
  const animals = zodA && zodB ? ` · 属${zodA} × 属${zodB}` : ''
  return {
    kind: 'hepan',
    title: '合盘报告',
    pairLine: capCoverText(`${aName.trim() || '我'} 合 ${bName.trim() || 'TA'}`, 14),
    hepanMeta: capCoverText(HEPAN_RELATION_LABELS[relation] + animals, 18),
  }
}
