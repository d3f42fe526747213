import { TRIGRAM_NATURE, type Trigram } from '@/shared/charts/trigramSymbols.ts'
import type { Gender } from '@/shared/Subject.ts'
import { type LineValue, trigramOf } from './hexagram.ts'
import { HEXAGRAM_TEXTS } from './hexagramTexts.ts'
import { strokeCount } from './strokes.ts'

export const TRIGRAM_TONES: Record<Trigram, string> = {
  乾: '刚健',
  兑: '和悦',
  离: '明丽',
  震: '奋起',
  巽: '柔入',
  坎: '深藏',
  艮: '安止',
  坤: '宽厚',
}

export type NameReading = ReturnType<typeof nameReading>

/** What is written between the parts of a name has no strokes. */
const BETWEEN_WORDS = ' ·‧・'

const odd = (count: number): LineValue => (count % 2 === 1 ? 1 : 0)

/**
 * The name gives the upper, inborn trigram; the lower one keeps its outer lines and takes the middle from the age,
 * where it may move.
 */
export function nameReading(name: string, gender: Gender, age: number) {
  const signs = [...name].filter(ch => !BETWEEN_WORDS.includes(ch))
  const chars = signs.map(ch => ({ ch, n: strokeCount(ch), yang: strokeCount(ch) % 2 === 1 }))
  const [a = 1, b = 1, c = 1, d = 1] = chars.map(one => one.n)
  const [top, middle, bottom] =
    chars.length >= 4
      ? [odd(a + b), odd(c), odd(d)]
      : chars.length === 3
        ? [odd(a), odd(b), odd(c)]
        : [odd(a), gender === 'male' ? (1 as const) : (0 as const), odd(b)]
  const ageLine = odd(age)
  const lines: LineValue[] = [bottom, ageLine, top, bottom, middle, top]
  const [ben, bian] = [trigramOf(lines.slice(3)), trigramOf(lines)]
  const [hexName = '', , , trendTag = ''] = HEXAGRAM_TEXTS[ben + bian] ?? []
  return {
    name,
    chars,
    benKey: ben,
    bianKey: bian,
    hexName,
    trendTag,
    dong: ageLine === middle ? (0 as const) : (2 as const),
    age,
    gender,
    lines,
    tone: { img: TRIGRAM_NATURE[ben], tone: TRIGRAM_TONES[ben] },
    bianTone: { img: TRIGRAM_NATURE[bian], tone: TRIGRAM_TONES[bian] },
  }
}
