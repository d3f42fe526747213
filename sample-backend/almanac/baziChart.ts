/*
 * Turns a person's birth data into a full chart of plain values and Chinese text. The birth moment
 * is first brought to the solar calendar and then to four places in the cycle of sixty. From those
 * places come the pillars, the element counts, the palaces and the ten-year luck periods. The
 * day's stem is the reference for the relations and for the verdict on strength, which also needs
 * the weighted counts and so comes after them.
 */
import {
  EARTHLY_BRANCHES,
  ELEMENT_CHAR_KEY,
  type ElementChar,
  HEAVENLY_STEMS,
} from '@/shared/charts/chartSymbols.ts'
import type { Gender, Subject } from '@/shared/Subject.ts'
import {
  type BirthMoment,
  birthMoment,
  daysToMonthTurn,
  type FourPillars,
  fourPillars,
  lunarDateText,
} from './fourPillars.ts'
import {
  branchElement,
  branchOf,
  ELEMENTS,
  elementStep,
  growthStage,
  hiddenStems,
  mod,
  naYin,
  pairOf,
  pairText,
  stemElement,
  stemOf,
  tenGod,
  voidBranches,
} from './stems.ts'
import { starsOf } from './symbolicStars.ts'

const two = (value: number) => String(value).padStart(2, '0')
/**
 * Shares of a branch's hidden stems, in the order hiddenStems lists them. A fourth stem would
 * count for nothing.
 */
const HIDDEN_WEIGHTS = [0.6, 0.3, 0.1]
const MONTH_WEIGHT = 2
const LUCK_PERIODS = 8

export type BaziChart = ReturnType<typeof baziChart>

/** The whole chart, as a birth-chart report holds it. An unknown hour is read as noon. */
export function baziChart(subject: Subject) {
  const born = birthMoment(subject)
  // Forcing the hour to be known makes fourPillars return a time pillar, and also lets hour 23
  // move the day on. The fallback to 0 below only satisfies the nullable type.
  const found = fourPillars({ ...born, isHourKnown: true })
  const { year, month, day } = found
  const time = found.time ?? 0
  const dayStem = stemOf(day)
  const pillar = (pair: number) => chartPillar(pair, dayStem, year, day)
  // The order matters: countElements recognises the month by its place, index 1.
  const elements = countElements([year, month, day, time])

  // The day pillar's own stem relation is blanked, since that stem is what the others are measured
  // against.
  return {
    year: pillar(year),
    month: pillar(month),
    day: { ...pillar(day), shiShenGan: '' },
    time: pillar(time),
    dayMaster: HEAVENLY_STEMS[dayStem] ?? '',
    gender: subject.gender,
    solarDate: `${born.year}-${two(born.month)}-${two(born.day)}`,
    lunarDate: lunarDateText(born),
    birthHour: subject.birthHour,
    birthMinute: subject.birthMinute,
    wuxingCount: elements,
    ...palaces(found),
    wangShuai: strengthOf(stemElement(dayStem), elements.weighted),
    ...luckPeriods(born, found, subject.gender),
  }
}

/**
 * Relations are read from the day's stem, not the pillar's own. Growth stages are given twice,
 * once from the day's stem and once from this pillar's, and the stars also depend on the year and
 * day branches.
 */
function chartPillar(pair: number, dayStem: number, yearPair: number, dayPairIndex: number) {
  const [stem, branch] = [stemOf(pair), branchOf(pair)]
  const hidden = hiddenStems(branch)
  return {
    gan: HEAVENLY_STEMS[stem] ?? '',
    zhi: EARTHLY_BRANCHES[branch] ?? '',
    ganZhi: pairText(pair),
    hideGan: hidden.map(one => HEAVENLY_STEMS[one] ?? ''),
    shiShenGan: tenGod(dayStem, stem),
    shiShenZhi: hidden.map(one => tenGod(dayStem, one)),
    diShi: growthStage(dayStem, branch),
    selfDiShi: growthStage(stem, branch),
    xunKong: voidBranches(pair),
    naYin: naYin(pair),
    shenSha: starsOf(branch, { dayStem, yearBranch: branchOf(yearPair), dayBranch: branchOf(dayPairIndex) }),
  }
}

type ElementCount = Record<(typeof ELEMENT_CHAR_KEY)[ElementChar], number>

function countElements(pairs: readonly number[]) {
  // A function rather than a shared constant, because the two tallies are changed separately.
  const empty = (): ElementCount => ({ jin: 0, mu: 0, shui: 0, huo: 0, tu: 0 })
  const count = empty()
  const weighted = empty()
  pairs.forEach((pair, place) => {
    count[ELEMENT_CHAR_KEY[stemElement(stemOf(pair))]] += 1
    count[ELEMENT_CHAR_KEY[branchElement(branchOf(pair))]] += 1
    weighted[ELEMENT_CHAR_KEY[stemElement(stemOf(pair))]] += 1
    hiddenStems(branchOf(pair)).forEach((stem, order) => {
      // Only the month's hidden stems count double: 0.6, 0.3 and 0.1 become 1.2, 0.6 and 0.2. The
      // visible stems weigh 1 in every pillar.
      const weight = (HIDDEN_WEIGHTS[order] ?? 0) * (place === 1 ? MONTH_WEIGHT : 1)
      weighted[ELEMENT_CHAR_KEY[stemElement(stem)]] += weight
    })
  })
  // Rounding to one decimal removes floating-point dust, such as 0.6 + 0.3 giving
  // 0.8999999999999999.
  for (const key of Object.values(ELEMENT_CHAR_KEY)) weighted[key] = Math.round(weighted[key] * 10) / 10
  return { ...count, weighted }
}

/** Strong when the day's own element and the one that feeds it outweigh the rest. */
function strengthOf(self: ElementChar, weighted: ElementCount) {
  const total = ELEMENTS.reduce((sum, element) => sum + weighted[ELEMENT_CHAR_KEY[element]], 0)
  // Step 0 is the same element and step 4 the one that feeds it. The total cannot be zero, as the
  // four visible stems alone add 4.
  const helping = ELEMENTS.filter(element => [0, 4].includes(elementStep(self, element)))
  const score = Math.round(
    (helping.reduce((sum, one) => sum + weighted[ELEMENT_CHAR_KEY[one]], 0) / total) * 100,
  )
  // Both limits belong to the middle: 44 and 52 are balanced, 53 is strong, 43 is weak. A helping
  // weight of 5.2 out of 10 scores 52.
  const verdict = score > 52 ? ('qiang' as const) : score < 44 ? ('ruo' as const) : ('wubing' as const)
  return {
    resolution: 'engine' as const,
    verdict,
    score,
    tierZh: { qiang: '身强', ruo: '身弱', wubing: '中和' }[verdict],
  }
}

function palaces({ year, month, time }: FourPillars) {
  // Months count from branch 2, so branch 2 is month 1 and branch 1 is month 12. Hours count from
  // branch 0, which is hour 1.
  const monthNumber = mod(branchOf(month) - 2, 12) + 1
  const hourNumber = branchOf(time ?? 0) + 1
  // Finds the stem as fourPillars does for months: with year stem 6 and branch 2 it is (12 + 2 +
  // 0) mod 10 = 4. Stem and branch stay both even or both odd, as a pair in the cycle requires.
  const withStem = (branch: number) =>
    pairText(pairOf(mod(stemOf(year) * 2 + 2 + mod(branch - 2, 12), 10), branch))
  return {
    mingGong: withStem(mod(27 - monthNumber - hourNumber + 1, 12)),
    taiYuan: pairText(pairOf(mod(stemOf(month) + 1, 10), mod(branchOf(month) + 3, 12))),
    shenGong: withStem(mod(monthNumber + hourNumber, 12)),
  }
}

function luckPeriods(born: BirthMoment, { year, month }: FourPillars, gender: Gender) {
  // Forward for a male with an even year stem or a female with an odd one; otherwise the periods
  // run backward.
  const isForward = (stemOf(year) % 2 === 0) === (gender === 'male')
  // Three days make one year: 10 days give 3. One day would round to 0, so the minimum is 1.
  const firstAge = Math.max(1, Math.round(daysToMonthTurn(born, isForward) / 3))
  const daYun = Array.from({ length: LUCK_PERIODS }, (_, n) => {
    const startYear = born.year + firstAge + n * 10
    // Ages count the birth year as one. Born in 1990 with a first age of 3, the first period
    // starts in 1993 at age 4, ends at 13, and the next starts at 14. Year pairs subtract 4
    // because 1984 opens a cycle.
    const startAge = firstAge + 1 + n * 10
    return {
      ganZhi: pairText(mod(month + (isForward ? n + 1 : -n - 1), 60)),
      startYear,
      startAge,
      endAge: startAge + 9,
      liuNian: Array.from({ length: 10 }, (_, i) => ({
        year: startYear + i,
        age: startAge + i,
        ganZhi: pairText(mod(startYear + i - 4, 60)),
      })),
    }
  })
  return { daYun, qiYun: { startYear: born.year + firstAge, startAge: firstAge + 1, forward: isForward } }
}
