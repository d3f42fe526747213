import type { BirthChart } from './MingshuReportData.ts'

const VERDICT_LABELS: Readonly<Record<string, string>> = { qiang: '身强', ruo: '身弱', wubing: '' }

/** 身强 or 身弱, once the engine has settled on one. */
export function strengthLabel({ wangShuai }: Pick<BirthChart, 'wangShuai'>): string {
  if (wangShuai?.resolution !== 'engine') return ''
  const { verdict, score = 0 } = wangShuai
  if (Object.hasOwn(VERDICT_LABELS, verdict)) return VERDICT_LABELS[verdict] ?? ''
  if (score === 0) return ''
  return score > 0 ? '身强' : '身弱'
}
