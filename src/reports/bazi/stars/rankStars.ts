import type { BirthChart, MingshuReportBody } from '../data/MingshuReportData.ts'
import { classifyShensha, type ShenshaClass } from './starClass.ts'
import { collectShenshaNames } from './starNames.ts'
import { SHENSHA_RARITY } from './starRarity.ts'

export interface ShenshaCount {
  name: string
  count: number
  cls: ShenshaClass
}

export interface ShenshaRarityItem {
  name: string
  count: number
  /** Missing for a star whose rarity nobody has counted. */
  pctText?: string
}

const SHENSHA_CLASS_ORDER: Record<ShenshaClass, number> = { ji: 0, neutral: 1, xiong: 2 }

/** The distinct stars of a chart, the good ones first. */
export function countShensha(
  chart: BirthChart,
  byPillar: MingshuReportBody['shenSha']['byPillar'],
): ShenshaCount[] {
  const counts = new Map<string, number>()
  for (const name of collectShenshaNames(chart, byPillar)) counts.set(name, (counts.get(name) ?? 0) + 1)
  return [...counts]
    .map(([name, count]) => ({ name, count, cls: classifyShensha(name) }))
    .sort((one, other) => SHENSHA_CLASS_ORDER[one.cls] - SHENSHA_CLASS_ORDER[other.cls])
}

/** The rarest first; stars of unknown rarity come last. */
export const shenshaRarityList = (stars: readonly ShenshaCount[]): ShenshaRarityItem[] =>
  stars
    .map(({ name, count }) => {
      const shares = SHENSHA_RARITY[shenshaRarityKey(name) ?? '']
      if (!shares) return { share: Number.MAX_VALUE, item: { name, count } }
      const counted = Math.min(count, shares.length)
      const share = shares[counted - 1] ?? 0
      return { share, item: { name, count: counted, pctText: formatRarityPercent(share) } }
    })
    .sort((one, other) => one.share - other.share)
    .map(({ item }) => item)

/** A name may end in how often the star occurs, as in 天乙贵人×2. */
export function shenshaRarityKey(name: string): string | undefined {
  const key = name.replace(/\s*[×xX]\s*\d+\s*$/, '').trim()
  return Object.hasOwn(SHENSHA_RARITY, key) ? key : undefined
}

export function formatRarityPercent(share: number): string {
  if (share >= 10) return `${Math.round(share)}%`
  return share >= 0.1 ? `${share.toFixed(1)}%` : '<0.1%'
}
