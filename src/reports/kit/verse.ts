import { trimmedTexts } from '@/shared/trimmedTexts.ts'

const OPENING = /^[偈诗词歌赞]曰[：:]\s*/

/** A closing verse names itself, or stands on lines of its own. */
export function isVerseParagraph(text?: string | null): boolean {
  const verse = text?.trim() ?? ''
  return OPENING.test(verse) || verse.split(/[\r\n]+/).filter(line => line.trim()).length > 1
}

export const verseLines = (text?: string | null): string[] =>
  trimmedTexts(
    (text ?? '')
      .trim()
      .replace(OPENING, '')
      .split(/[\r\n，。；！？,;!?]+/),
  )

export const findVerseParagraph = (paragraphs?: readonly string[] | null): string =>
  paragraphs?.find(isVerseParagraph) ?? ''
