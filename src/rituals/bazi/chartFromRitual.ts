/*
 * Turns the loosely typed answers of a ritual into a chart that can be drawn, or into null.
 * `chartFromRitual` finds the chart, reads its four pillars through `pillarOf`, and then settles
 * the day's element and the leading one. A single unreadable pillar voids the whole chart, whereas
 * a missing day master or missing counts only lead to a fallback.
 */
import {
  ELEMENT_CHAR_KEY,
  ELEMENT_KEY_CHAR,
  type ElementChar,
  elementKeyOrEmpty,
  STEM_ELEMENT,
} from '@/shared/charts/chartSymbols.ts'
import { isText } from '@/shared/isText.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'

export interface BaziPillar {
  label: string
  gan: string
  zhi: string
  ganZhi: string
  /** The element of its stem. */
  wx: ElementChar
  /** The pillar of the person themself. */
  me: boolean
}

export interface BaziChart {
  /** Year, month, day, hour. */
  pillars: BaziPillar[]
  dayGan: string
  dayWx: ElementChar
  /** The element that the chart has most of. */
  toneWx: ElementChar
}

/**
 * The order here is the order of the resulting pillars, and `key` is the field read from the
 * chart.
 */
const PILLARS = [
  { key: 'year', label: '年柱' },
  { key: 'month', label: '月柱' },
  { key: 'day', label: '日柱·日元' },
  { key: 'time', label: '时柱' },
]

/** On a tie the earlier one counts. */
const ELEMENT_ORDER: readonly ElementChar[] = ['木', '火', '土', '金', '水']

/** The chart that the server has cast, once it is among a ritual's answers. */
export function chartFromRitual(collected: PlainObject): BaziChart | null {
  // An answer without a chart is skipped, so `compute_chart` wins only if it holds one.
  const chart = [collected.compute_chart, collected.persist_artifact]
    .map(answer => asPlainObject(asPlainObject(answer)?.chart))
    .find(found => found != null)
  if (!chart) return null

  // Unreadable pillars drop out here, which is why the length is compared afterwards.
  const pillars = PILLARS.flatMap(({ key, label }) => pillarOf(chart[key], label, key === 'day') ?? [])
  const day = pillars.find(({ me }) => me)
  if (!day || pillars.length < PILLARS.length) return null
  // A stated day master goes before the day pillar's stem: 庚 over a day stem 甲 gives 金. Where it
  // has no known element, the day pillar's element is used.
  const dayGan = isText(chart.dayMaster) ? chart.dayMaster : day.gan
  const dayWx = elementOfStem(dayGan) ?? day.wx
  return { pillars, dayGan, dayWx, toneWx: strongestElement(chart.wuxingCount) ?? dayWx }
}

function pillarOf(value: unknown, label: string, me: boolean): BaziPillar | null {
  const { gan, zhi, ganZhi } = asPlainObject(value) ?? {}
  if (!isText(gan) || !isText(zhi)) return null
  const wx = elementOfStem(gan)
  return wx && { label, gan, zhi, ganZhi: isText(ganZhi) ? ganZhi : gan + zhi, wx, me }
}

function elementOfStem(stem: string): ElementChar | null {
  const element = elementKeyOrEmpty(STEM_ELEMENT[stem])
  return element ? ELEMENT_KEY_CHAR[element] : null
}

/**
 * A count that is not a number ranks as minus infinity, so it can't win against a real one. With
 * huo 3, jin 3 and mu 1 the maximum is 3, and `find` stops at 火. If no count is a number the
 * maximum is not finite, and null lets the caller fall back to the day's element.
 */
function strongestElement(counts: unknown): ElementChar | null {
  const countOf = (element: ElementChar) => {
    const count = asPlainObject(counts)?.[ELEMENT_CHAR_KEY[element]]
    return typeof count === 'number' ? count : Number.NEGATIVE_INFINITY
  }
  const most = Math.max(...ELEMENT_ORDER.map(countOf))
  return Number.isFinite(most) ? (ELEMENT_ORDER.find(element => countOf(element) === most) ?? null) : null
}
