const HAN = '\u3400-\u9fff'
const LATIN = 'A-Za-z\u00c0-\u024f\u1e00-\u1eff'
const ACCENTS = '\u0300-\u036f'
const SEPARATORS = '\u00b7\u2027\u30fb'

const NAME_MAX_LENGTH = 40
const NAME_MAX_WORDS = 4
export const NAME_MIN_LETTERS = 2

const FOREIGN_SIGNS = new RegExp(`[^ ${HAN}${LATIN}${ACCENTS}${SEPARATORS}]`, 'g')
const NOT_LETTERS = new RegExp(`[^${HAN}${LATIN}]`, 'g')
const BETWEEN_WORDS = new RegExp(`[ ${SEPARATORS}]+`)
const ONLY_HAN = new RegExp(`^[${HAN}]+$`)

/** What of a typed text can stand in a name. */
export const filterNameInput = (text: string) => text.replace(FOREIGN_SIGNS, '').slice(0, NAME_MAX_LENGTH)

export const countNameLetters = (text: string) => text.replace(NOT_LETTERS, '').length

const wordsOf = (text: string) => filterNameInput(text).split(BETWEEN_WORDS).filter(Boolean)

/** Each character of a Chinese name counts as a word. */
export function countNameWords(text: string): number {
  const words = wordsOf(text)
  const [only = ''] = words
  return words.length === 1 && ONLY_HAN.test(only) ? only.length : words.length
}

/** Each word is written in Chinese characters or in Latin letters, never in both. */
function hasConsistentNameScript(text: string): boolean {
  const words = wordsOf(text).map(word => word.replace(NOT_LETTERS, ''))
  return words.length > 0 && words.every(letters => ONLY_HAN.test(letters) || isLatin(letters))
}

/** A letter with an accent counts as the one below it; letters of their own, such as ø, have no strokes to count. */
const isLatin = (letters: string) =>
  /^[A-Za-z]+$/.test(
    letters
      .normalize('NFD')
      .replace(/[\u0300-\u036f]/g, '')
      .replace(/[\u0110\u0111]/g, 'd'),
  )

export const isValidCemingName = (text: string) =>
  countNameLetters(text) >= NAME_MIN_LETTERS &&
  countNameWords(text) <= NAME_MAX_WORDS &&
  hasConsistentNameScript(text)
