import { clampStars } from '@/shared/charts/pentagon.ts'
import { recordsOf, textFields, textOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'

/** How two charts came out side by side. */
export interface HepanCast {
  aN: string
  bN: string
  A: HepanCastChart
  B: HepanCastChart
  /** The animals of their years. */
  zodA: string
  zodB: string
  axes: HepanAxis[]
  /** Pillar against pillar. */
  pairs: HepanPair[]
  castChips: HepanCastChip[]
  /** Whether the element that one of them needs is plentiful in the other. */
  yong: { bBuA: boolean; aBuB: boolean }
}

export interface HepanCastChart {
  pillars: HepanPillar[]
  dayGan: string
  dayWx: string
  /** The element that the chart needs. */
  toneWx: string
}

export interface HepanPillar {
  label: string
  /** Missing where nobody knows the hour. */
  gz?: string
}

export interface HepanAxis {
  t: string
  stars: number
}

export interface HepanPair {
  label: string
  /** One of the two pillars isn't known. */
  skip: boolean
  ganHe: boolean
  zhiHe: boolean
}

/** Something that was found between the two charts. */
export interface HepanCastChip {
  t: string
  good: boolean
}

export function parseHepanCast(value: unknown): HepanCast | null {
  const cast = asPlainObject(value)
  if (!cast || !Array.isArray(cast.axes)) return null
  const yong = asPlainObject(cast.yong)
  return {
    aN: typeof cast.aN === 'string' ? cast.aN : '你',
    bN: typeof cast.bN === 'string' ? cast.bN : 'TA',
    A: parseChart(cast.A),
    B: parseChart(cast.B),
    ...textFields(cast, ['zodA', 'zodB']),
    axes: recordsOf(cast.axes)
      .map(({ t, stars }) => ({ t: textOf(t), stars: clampStars(stars) }))
      .filter(({ t }) => t),
    pairs: recordsOf(cast.pairs).map(({ label, skip, ganHe, zhiHe }) => ({
      label: textOf(label),
      skip: skip === true,
      ganHe: ganHe === true,
      zhiHe: zhiHe === true,
    })),
    castChips: recordsOf(cast.castChips)
      .map(({ t, good }) => ({ t: textOf(t), good: good === true }))
      .filter(({ t }) => t),
    yong: { bBuA: yong?.bBuA === true, aBuB: yong?.aBuB === true },
  }
}

function parseChart(value: unknown): HepanCastChart {
  const pillars = recordsOf(asPlainObject(value)?.pillars)
  return {
    ...textFields(value, ['dayGan', 'dayWx', 'toneWx']),
    pillars: pillars.map(({ label, gz }) => ({
      label: textOf(label),
      ...(typeof gz === 'string' && { gz }),
    })),
  }
}
