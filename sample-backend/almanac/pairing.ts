/*
 * Compares two people's birth charts and gathers the facts from which their match is told. For
 * each person, `side` turns the birth moment into pillars numbered in the cycle of sixty, counts
 * the elements of their stems and branches, and picks the element the day needs. `pairing` then
 * sets the two sides against each other with small arithmetic tests on stem and branch numbers,
 * and `chipsOf` words the results as labels. An unknown birth time travels through all this as a
 * null pillar, which is left out of the counts and marked as skipped.
 */
import { type ElementChar, HEAVENLY_STEMS } from '@/shared/charts/chartSymbols.ts'
import type { Subject } from '@/shared/Subject.ts'
import { birthMoment, type FourPillars, fourPillars } from './fourPillars.ts'
import {
  branchElement,
  branchOf,
  ELEMENTS,
  elementStep,
  naYin,
  pairText,
  stemElement,
  stemOf,
  ZODIAC,
} from './stems.ts'

const PLACES = ['年', '月', '日', '时']

/**
 * Counting branches from 0, harmonious pairs add up to 1 or 13: 0 and 1, or 2 and 11.
 */
const isSixHarmony = (a: number, b: number) => (a + b) % 12 === 1
/**
 * Branches of one group lie four apart, such as 0, 4 and 8; a branch does not harmonize with
 * itself.
 */
const isThreeHarmony = (a: number, b: number) => a !== b && a % 4 === b % 4
const isClash = (a: number, b: number) => Math.abs(a - b) === 6
const isStemHarmony = (a: number, b: number) => Math.abs(a - b) === 5
/**
 * Write the smaller number first in a new pair, since `isPunishment` sorts before it looks: 10 and
 * 1 are sought as '1 10'.
 */
const PUNISHMENTS = ['2 5', '5 8', '2 8', '1 10', '7 10', '1 7', '0 3']
const isPunishment = (a: number, b: number) => PUNISHMENTS.includes(`${Math.min(a, b)} ${Math.max(a, b)}`)

/**
 * Must keep the order of `PLACES`, because labels and pillars are joined by index.
 */
const places = ({ year, month, day, time }: FourPillars) => [year, month, day, time]

function side(subject: Subject) {
  const pillars = fourPillars(birthMoment(subject))
  const pairs = places(pillars)
  const dayStem = stemOf(pillars.day)
  const elements = pairs.flatMap(pair =>
    pair === null ? [] : [stemElement(stemOf(pair)), branchElement(branchOf(pair))],
  )
  const countOf = (element: ElementChar) => elements.filter(one => one === element).length
  const self = stemElement(dayStem)
  // Counts the day's own element and the one that feeds it: for 木, that is 木 plus 水. The threshold
  // stays 4 whether there are eight signs or, without the time, six. Strong 木 then needs 火, weak 木
  // needs 水.
  const isStrong =
    countOf(self) +
      ELEMENTS.filter(one => elementStep(self, one) === 4).reduce((n, one) => n + countOf(one), 0) >=
    4
  // A strong day wants an outlet, a weak one wants to be fed.
  const needed = ELEMENTS.find(one => elementStep(self, one) === (isStrong ? 1 : 4)) ?? self
  return {
    pairs,
    dayStem,
    yearBranch: branchOf(pillars.year),
    dayBranch: branchOf(pillars.day),
    countOf,
    needed,
    chart: {
      pillars: pairs.map((pair, i) => ({
        label: `${PLACES[i]}柱`,
        gz: pair === null ? null : pairText(pair),
      })),
      dayGan: HEAVENLY_STEMS[dayStem] ?? '',
      dayWx: self,
      toneWx: naYin(pillars.year).slice(-1),
      sixOnly: pillars.time === null,
    },
  }
}

export type Pairing = ReturnType<typeof pairing>

/** How two charts stand to each other: the facts from which the match is told. */
export function pairing(first: Subject, second: Subject) {
  const [a, b] = [side(first), side(second)]
  const pairs = PLACES.map((label, i) => {
    const [pa, pb] = [a.pairs[i] ?? null, b.pairs[i] ?? null]
    // With either time unknown the row stays in the list, but its false flags keep it out of the
    // harmony counts.
    if (pa === null || pb === null) return { label, skip: true, ganHe: false, zhiHe: false }
    return {
      label,
      skip: false,
      ganHe: isStemHarmony(stemOf(pa), stemOf(pb)),
      zhiHe: isSixHarmony(branchOf(pa), branchOf(pb)),
    }
  })
  const stemHarmonies = pairs.filter(one => one.ganHe).length
  const branchHarmonies = pairs.filter(one => one.zhiHe).length
  const years = [a.yearBranch, b.yearBranch] as const
  // `dayStep` is read from the first person to the second, so swapping them turns 1 into 4.
  // Feeding takes at least two signs of the needed element in the other chart.
  const facts = {
    stemHarmonies,
    branchHarmonies,
    isZodiacSixHarmony: isSixHarmony(...years),
    isZodiacThreeHarmony: isThreeHarmony(...years),
    isYearClash: isClash(...years),
    isYearPunishment: isPunishment(...years),
    isDayClash: isClash(a.dayBranch, b.dayBranch),
    dayStep: elementStep(stemElement(a.dayStem), stemElement(b.dayStem)),
    bFeedsA: b.countOf(a.needed) >= 2,
    aFeedsB: a.countOf(b.needed) >= 2,
    neededA: a.needed,
    neededB: b.needed,
  }
  return {
    facts,
    chips: chipsOf(facts),
    pairs,
    charts: { a: a.chart, b: b.chart },
    zodA: ZODIAC[a.yearBranch] ?? '',
    zodB: ZODIAC[b.yearBranch] ?? '',
  }
}

type Facts = { [key: string]: unknown } & {
  stemHarmonies: number
  branchHarmonies: number
  isZodiacSixHarmony: boolean
  isZodiacThreeHarmony: boolean
  isYearClash: boolean
  isYearPunishment: boolean
}

/**
 * Each condition yields either a chip or false, and the filter drops the false ones. A count shows
 * only above one: two stem harmonies read '天干五合 × 2'.
 */
function chipsOf(facts: Facts) {
  const times = (text: string, count: number) => (count > 1 ? `${text} × ${count}` : text)
  const chips = [
    facts.stemHarmonies > 0 && { t: times('天干五合', facts.stemHarmonies), good: true },
    facts.branchHarmonies > 0 && { t: times('地支六合', facts.branchHarmonies), good: true },
    facts.isZodiacSixHarmony && { t: '生肖六合', good: true },
    facts.isZodiacThreeHarmony && { t: '生肖三合', good: true },
    facts.isYearClash && { t: '年支相冲', good: false },
    facts.isYearPunishment && { t: '年支相刑', good: false },
  ].filter(chip => chip !== false)
  // The list is never empty, so a match without any of these signs still has something to show.
  return chips.length > 0 ? chips : [{ t: '不见明合', good: false }]
}
