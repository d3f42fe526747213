import { isSixLines } from '@/shared/charts/isSixLines.ts'
import { recordsOf, wholeTexts, wordsOf } from '@/shared/looseFields.ts'
import { type Gender, isGender } from '@/shared/Subject.ts'
import { asPlainObject, isFiniteNumber, isNonBlankString } from '@/shared/values.ts'

/** What a name has been cast into: its strokes, two trigrams, and the hexagram that they make. */
export interface CemingSoul {
  name: string
  chars: NameChar[]
  /** The upper trigram, which the name gives. */
  benKey: string
  benImg: string
  /** The lower one, whose middle line follows the age. */
  bianKey: string
  bianImg: string
  hexName: string
  trendTag: string
  /** The moving line, counted from the bottom; 0 for none. */
  dong: 0 | 2
  age: number
  gender?: Gender
  /** From the bottom up, 1 for a whole line. Empty where they can't be read. */
  lines: (0 | 1)[]
}

interface NameChar {
  ch: string
  /** Its strokes. */
  n: number
}

export function parseCemingSoul(value: unknown): CemingSoul | null {
  const soul = asPlainObject(value)
  const texts = wholeTexts(soul, ['name', 'benKey', 'bianKey', 'hexName'])
  if (!soul || !texts) return null
  const { chars, trendTag, trend, dong, age, gender, lines, tone, bianTone } = soul
  return {
    ...texts,
    chars: recordsOf(chars).flatMap(({ ch, n }) =>
      isNonBlankString(ch) ? { ch, n: typeof n === 'number' ? n : 0 } : [],
    ),
    trendTag: wordsOf(trendTag) || wordsOf(asPlainObject(trend)?.tag),
    dong: dong === 2 ? 2 : 0,
    age: isFiniteNumber(age) && age >= 0 ? age : 0,
    ...(isGender(gender) && { gender }),
    lines: isSixLines(lines) ? lines : [],
    benImg: wordsOf(asPlainObject(tone)?.img),
    bianImg: wordsOf(asPlainObject(bianTone)?.img),
  }
}
