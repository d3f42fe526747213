export interface TextSegment {
  t: string
  hot: boolean
}

/** Cuts a text around the first place where the phrase stands. */
export function splitEmphasis(text: string, phrase?: string | null): TextSegment[] {
  const start = phrase ? text.indexOf(phrase) : -1
  if (!phrase || start < 0) return [{ t: text, hot: false }]
  return [
    { t: text.slice(0, start), hot: false },
    { t: phrase, hot: true },
    { t: text.slice(start + phrase.length), hot: false },
  ].filter(({ t }) => t)
}
