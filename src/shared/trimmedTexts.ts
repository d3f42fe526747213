/** The texts without white space around them, and without the blank ones. */
export const trimmedTexts = (texts: readonly string[] = []): string[] =>
  texts.map(text => text.trim()).filter(Boolean)
