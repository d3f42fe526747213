import type { BirthChart, MingshuReportBody } from '../../data/MingshuReportData.ts'

const MIDDLE = 50

/** Where the day master stands between weak and strong, and what that is called. */
export function dayMasterStrength(
  { wangShuai }: Pick<BirthChart, 'wangShuai'>,
  reading: MingshuReportBody['wangShuai'],
) {
  const isSettled = wangShuai?.resolution === 'engine'
  const isDeferred = wangShuai?.resolution === 'deferred'
  const reason = wangShuai?.deferReason
  return {
    label: (isSettled ? wangShuai.tierZh : undefined) ?? reading.verdict,
    /** In percent from the weak end. */
    position: isSettled ? positionOf(wangShuai) : MIDDLE,
    isDeferred,
    deferredNote: isDeferred ? `旺衰存疑${reason && `(${reason})`}` : '',
  }
}

/** Without a verdict the score is a balance: nothing lies in the middle. */
function positionOf({ score, verdict }: { score?: number; verdict: string }): number {
  if (score === undefined) return MIDDLE
  const position = verdict ? score : MIDDLE + score / 2
  return Math.min(98, Math.max(2, position))
}
