import {
  BRANCH_ELEMENT,
  BRANCH_ZODIAC,
  EARTHLY_BRANCHES,
  ELEMENT_KEY_CHAR,
  type ElementChar,
  HEAVENLY_STEMS,
  SEXAGENARY_PAIRS,
  STEM_ELEMENT,
} from '@/shared/charts/chartSymbols.ts'

export const ZODIAC = EARTHLY_BRANCHES.map(branch => BRANCH_ZODIAC[branch] ?? '')

/** Each one feeds the next. */
export const ELEMENTS: readonly ElementChar[] = ['木', '火', '土', '金', '水']

const STEM_ELEMENTS = HEAVENLY_STEMS.map(stem => ELEMENT_KEY_CHAR[STEM_ELEMENT[stem] ?? 'tu'])
const BRANCH_ELEMENTS = EARTHLY_BRANCHES.map(branch => ELEMENT_KEY_CHAR[BRANCH_ELEMENT[branch] ?? 'tu'])
const HIDDEN_STEMS = '癸 己癸辛 甲丙戊 乙 戊乙癸 丙庚戊 丁己 己丁乙 庚壬戊 辛 戊辛丁 壬甲'.split(' ')

/** Where each stem is born, counted in branches; yang stems then grow forwards, yin stems backwards. */
const BIRTH_BRANCH = [11, 6, 2, 9, 2, 9, 5, 0, 8, 3]
const GROWTH_STAGES = ['长生', '沐浴', '冠带', '临官', '帝旺', '衰', '病', '死', '墓', '绝', '胎', '养']

const NA_YIN =
  '海中金 炉中火 大林木 路旁土 剑锋金 山头火 涧下水 城头土 白蜡金 杨柳木 泉中水 屋上土 霹雳火 松柏木 长流水 砂中金 山下火 平地木 壁上土 金箔金 覆灯火 天河水 大驿土 钗钏金 桑柘木 大溪水 沙中土 天上火 石榴木 大海水'.split(
    ' ',
  )

export const mod = (value: number, by: number) => ((value % by) + by) % by
const pick = <T>(list: readonly T[], index: number) => list[mod(index, list.length)] as T

/** A place in the cycle of sixty, 甲子 being 0. */
export const pairText = (index: number) => pick(SEXAGENARY_PAIRS, index)
export const stemOf = (pair: number) => mod(pair, 10)
export const branchOf = (pair: number) => mod(pair, 12)

/** The place in the cycle where this stem and branch meet. */
export const pairOf = (stem: number, branch: number) => mod(6 * stem - 5 * branch, 60)

export const stemElement = (stem: number) => pick(STEM_ELEMENTS, stem)
export const branchElement = (branch: number) => pick(BRANCH_ELEMENTS, branch)
export const hiddenStems = (branch: number) =>
  [...pick(HIDDEN_STEMS, branch)].map(sign => HEAVENLY_STEMS.indexOf(sign))
export const naYin = (pair: number) => pick(NA_YIN, Math.floor(mod(pair, 60) / 2))

export function growthStage(stem: number, branch: number) {
  const steps = branch - pick(BIRTH_BRANCH, stem)
  return pick(GROWTH_STAGES, stem % 2 === 0 ? steps : -steps)
}

export function voidBranches(pair: number) {
  const first = mod(branchOf(pair) - stemOf(pair) + 10, 12)
  return pick(EARTHLY_BRANCHES, first) + pick(EARTHLY_BRANCHES, first + 1)
}

/** 0 the same, 1 what it feeds, 2 what it governs, 3 what governs it, 4 what feeds it. */
export function elementStep(from: ElementChar, to: ElementChar) {
  return mod(ELEMENTS.indexOf(to) - ELEMENTS.indexOf(from), 5)
}

const TEN_GODS = [
  ['比肩', '劫财'],
  ['食神', '伤官'],
  ['偏财', '正财'],
  ['七杀', '正官'],
  ['偏印', '正印'],
]

/** How another stem stands to the day's. */
export function tenGod(dayStem: number, other: number) {
  const isOtherPolarity = (dayStem + other) % 2
  return TEN_GODS[elementStep(stemElement(dayStem), stemElement(other))]?.[isOtherPolarity] ?? ''
}
