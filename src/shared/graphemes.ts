/** The first `max` code points of a text; a character outside the basic plane counts once and is never split. */
export function truncateCodePoints(text: string | null | undefined, max?: number): string {
  if (!text) return ''
  if (max === undefined || text.length <= max) return text
  return Array.from(text).slice(0, max).join('')
}

/** Chinese, Latin and their punctuation, where every code unit is a character: all but the marks that join others. */
const PLAIN_TEXT =
  /^[\n\x20-\x7E\xA1-\u02FF\u2010-\u2027\u3000-\u3029\u3400-\u4DBF\u4E00-\u9FFF\uFF01-\uFF60]*$/

/** What a reader takes for one character each: a flag, an emoji of several people, a letter with its accents. */
export function splitGraphemes(text: string): string[] {
  // The segmenter's table takes a phone 50 ms to load.
  if (PLAIN_TEXT.test(text)) return text.split('')
  segmenter ??= createSegmenter()
  return segmenter
    ? Array.from(segmenter.segment(text), ({ segment }) => segment)
    : splitGraphemesFallback(text)
}

let segmenter: Intl.Segmenter | null | undefined

function createSegmenter(): Intl.Segmenter | null {
  try {
    return new Intl.Segmenter(undefined, { granularity: 'grapheme' })
  } catch {
    return null
  }
}

const VIRAMA = '[\u094D\u09CD\u0ACD\u0B4D\u0C4D\u0D4D]'
const COMBINING_MARKS =
  '\u20E3\u0300-\u036F\u0483-\u0489\u0591-\u05BD\u05BF\u05C1-\u05C2\u05C4-\u05C5\u05C7\u0610-\u061A\u064B-\u065F' +
  '\u0670\u06D6-\u06DC\u06DF-\u06E4\u06E7-\u06E8\u06EA-\u06ED\u0900-\u0903\u093A-\u094F\u0951-\u0957\u0962-\u0963' +
  '\u0981-\u0983\u09BC-\u09CD\u0A3C-\u0A4D\u0B82\u0BBE-\u0BCD\u0CBC\u0CBE-\u0CCD\u1AB0-\u1AFF\u1DC0-\u1DFF' +
  '\u20D0-\u20FF\uFE20-\uFE2F'
const VARIATIONS_AND_SKIN_TONES = '\uFE00-\uFE0F\u{E0100}-\u{E01EF}\u{1F3FB}-\u{1F3FF}'

/** A pair of flag letters, or a character with all that attaches to it. */
const CLUSTER = new RegExp(
  `[\u{1F1E6}-\u{1F1FF}]{1,2}|.(?:${VIRAMA}.?|[${COMBINING_MARKS}${VARIATIONS_AND_SKIN_TONES}]|\u200D.?)*`,
  'gsu',
)

/** For web views without a segmenter of their own. */
export function splitGraphemesFallback(text: string): string[] {
  return text.match(CLUSTER) ?? []
}
