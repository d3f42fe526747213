/*
 * Tells the report frame how to load and read this kind of report, and which texts to show
 * meanwhile or on failure. Reading an artifact yields one of two forms, tagged so that the page
 * can choose its view.
 */
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import type { ReportKind } from '@/reports/frame/ReportKind.ts'
import { GUANXIANG_SKILL_ID } from '@/shared/reports/reportTypes.ts'
import type { GuanxiangNarrativeReport, GuanxiangStructuredReport } from '../data/GuanxiangReportData.ts'
import { guanxiangReportFromArtifact } from '../data/guanxiangNarrative.ts'
import {
  guanxiangStructuredFromArtifact,
  isStructuredGuanxiangArtifact,
} from '../data/parseGuanxiangStructured.ts'

export type GuanxiangReportData =
  | { form: 'structured'; report: GuanxiangStructuredReport }
  | { form: 'sections'; report: GuanxiangNarrativeReport }

/**
 * Refers to readArtifact before its place in the file, which works because function declarations
 * are hoisted; a const arrow function would fail here.
 */
export const guanxiangReportKind: ReportKind<GuanxiangReportData> = {
  skillId: GUANXIANG_SKILL_ID,
  loadingText: '观相报告展开中…',
  failureText: '观相报告加载失败,请稍后再试。',
  withoutId: { text: '请从对话或报告列表打开一份观相报告。', button: 'back' },
  read: readArtifact,
  isApartFromChat: true,
}

function readArtifact(artifact: ReportArtifact): GuanxiangReportData {
  // An artifact with an empty dimensions list counts as structured and throws; it does not fall
  // back to titled texts.
  return isStructuredGuanxiangArtifact(artifact)
    ? { form: 'structured', report: guanxiangStructuredFromArtifact(artifact) }
    : { form: 'sections', report: guanxiangReportFromArtifact(artifact) }
}
