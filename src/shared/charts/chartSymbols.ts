/*
 * Keeps the tables of stems, branches and elements, and derives the cycle of sixty, year names and
 * element styles from them. Elements travel as keys such as jin, which also serve as style
 * classes, and turn into characters for display. A symbol that isn't in the tables leads to empty
 * text or a neutral style, not to an error.
 */
import { wuxingHex, wuxingRgb } from '@/ui/tokens/wuxing.ts'
import { isOneOf } from '../values.ts'

/**
 * The order counts: the cycle of sixty picks stems and branches by index.
 */
export const HEAVENLY_STEMS = [...'甲乙丙丁戊己庚辛壬癸']
export const EARTHLY_BRANCHES = [...'子丑寅卯辰巳午未申酉戌亥']

export const ELEMENT_KEYS = ['jin', 'mu', 'shui', 'huo', 'tu'] as const
export type ElementKey = (typeof ELEMENT_KEYS)[number]

export const ELEMENT_KEY_CHAR = { jin: '金', mu: '木', shui: '水', huo: '火', tu: '土' } as const
export type ElementChar = (typeof ELEMENT_KEY_CHAR)[ElementKey]
export const ELEMENT_CHAR_KEY = { 金: 'jin', 木: 'mu', 水: 'shui', 火: 'huo', 土: 'tu' } as const

/**
 * Any string can be the key, so a lookup may find nothing and its callers need a fallback.
 */
type SymbolTable<T> = Readonly<Record<string, T>>

export const STEM_ELEMENT: SymbolTable<ElementKey> = {
  甲: 'mu',
  乙: 'mu',
  丙: 'huo',
  丁: 'huo',
  戊: 'tu',
  己: 'tu',
  庚: 'jin',
  辛: 'jin',
  壬: 'shui',
  癸: 'shui',
}

export const STEM_IMAGERY: SymbolTable<string> = {
  甲: '乔木',
  乙: '花草',
  丙: '太阳',
  丁: '灯烛',
  戊: '高山',
  己: '田园',
  庚: '金刃',
  辛: '珠玉',
  壬: '江河',
  癸: '雨露',
}

export const BRANCH_ELEMENT: SymbolTable<ElementKey> = {
  子: 'shui',
  丑: 'tu',
  寅: 'mu',
  卯: 'mu',
  辰: 'tu',
  巳: 'huo',
  午: 'huo',
  未: 'tu',
  申: 'jin',
  酉: 'jin',
  戌: 'tu',
  亥: 'shui',
}

export const BRANCH_ZODIAC: SymbolTable<string> = {
  子: '鼠',
  丑: '牛',
  寅: '虎',
  卯: '兔',
  辰: '龙',
  巳: '蛇',
  午: '马',
  未: '羊',
  申: '猴',
  酉: '鸡',
  戌: '狗',
  亥: '猪',
}

export const BRANCH_IMAGERY: SymbolTable<string> = {
  子: '寒潭',
  丑: '冻土',
  寅: '山林',
  卯: '花圃',
  辰: '泽',
  巳: '炉火',
  午: '烈焰',
  未: '旱园',
  申: '金脉',
  酉: '白霜',
  戌: '窑丘',
  亥: '大泽',
}

/** The cycle of sixty, from 甲子 to 癸亥. */
export const SEXAGENARY_PAIRS = Array.from(
  { length: 60 },
  (_, place) => `${HEAVENLY_STEMS[place % 10]}${EARTHLY_BRANCHES[place % 12]}`,
)

/**
 * Place 0 of the cycle; the other years are counted from here.
 */
const A_JIAZI_YEAR = 1984

/**
 * The remainder is negative for years before 1984, so 60 is added and the remainder taken again:
 * 1983 gives -1, then 59, which is 癸亥.
 */
export function sexagenaryYear(year: number): string {
  const place = (((year - A_JIAZI_YEAR) % 60) + 60) % 60
  return SEXAGENARY_PAIRS[place] ?? ''
}

export const elementKeyOrEmpty = (value: unknown): ElementKey | '' =>
  isOneOf(ELEMENT_KEYS, value) ? value : ''

/** The element that a text names first: 金水 gives jin. */
export function elementKeyInText(text?: string | null): ElementKey | '' {
  // The cast below holds because the pattern matches just the five characters that are keys of
  // `ELEMENT_CHAR_KEY`.
  const named = /[金木水火土]/.exec(text ?? '')?.[0]
  return named ? ELEMENT_CHAR_KEY[named as ElementChar] : ''
}

/**
 * The stem alone decides: 丁亥 gives huo, though 亥 by itself is shui.
 */
export const pairElementKey = (pair: string) => elementKeyOrEmpty(STEM_ELEMENT[pair.charAt(0)])

/**
 * `base` and `rgb` give one colour in two notations; in the fallback, #383229 is 56,50,41.
 */
export function stemElementStyle(stem: string) {
  const element = STEM_ELEMENT[stem]
  return element
    ? { cls: element, wxChar: ELEMENT_KEY_CHAR[element], base: wuxingHex[element], rgb: wuxingRgb[element] }
    : { cls: '', wxChar: '', base: '#383229', rgb: '56,50,41' }
}

/** How a year is marked in style classes: good, bad or neither. */
export const toneCode = (tone: string) => (tone === 'good' ? 'g' : tone === 'bad' ? 'b' : 'n')
