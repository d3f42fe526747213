import type { HepanCastChip } from './HepanCast.ts'

/** How the animals of two years get on. */
export type ZodiacRelation = 'he' | 'chong' | 'xing' | 'none'

const ZODIAC_SIGNS: readonly (readonly [text: string, relation: ZodiacRelation])[] = [
  ['生肖六合', 'he'],
  ['生肖三合', 'he'],
  ['年支相冲', 'chong'],
  ['年支相刑', 'xing'],
]

export function zodiacRelationKind(chips: readonly HepanCastChip[]): ZodiacRelation {
  const found = ZODIAC_SIGNS.find(([text]) => chips.some(({ t }) => t.includes(text)))
  return found?.[1] ?? 'none'
}

export interface HepanBadge {
  ch: string
  good: boolean
}

/** The first that a chip's text holds counts. */
const BADGES: readonly (readonly [text: string, ch: string])[] = [
  ['天干五合', '干合'],
  ['地支六合', '支合'],
  ['生肖六合', '六合'],
  ['三合', '三合'],
  ['相冲', '冲'],
  ['相刑', '刑'],
  ['不见明合', '平'],
]
const MOST_OF_A_KIND = 4

/** What was found, a badge for each time: 天干五合 × 2 gives two. */
export function hepanRelationChips(chips: readonly HepanCastChip[]): HepanBadge[] {
  return chips.flatMap(({ t, good }) => {
    const ch = BADGES.find(([text]) => t.includes(text))?.[1]
    const times = Number(/×\s*(\d+)/.exec(t)?.[1] ?? 1)
    return ch ? Array.from({ length: Math.min(times, MOST_OF_A_KIND) }, () => ({ ch, good })) : []
  })
}
