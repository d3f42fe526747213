import { RULE_PATTERN } from './markdownLines.ts'
import { markdownToPlainText } from './markdownToPlainText.ts'

/** The text as a reader sees it: without zero-width characters and ruled lines. Empty means: nothing to show. */
export function normalizeVisibleText(text: string): string {
  return text
    .replace(/\u200B|\u200C|\u200D|\uFEFF/g, '')
    .split('\n')
    .filter(line => !RULE_PATTERN.test(line))
    .join('\n')
    .trim()
}

/** Whether a reader would see anything. The first line that shows decides, so a long text is no work. */
export function hasVisibleText(text: string): boolean {
  for (const [line] of text.matchAll(/.+/g)) {
    if (normalizeVisibleText(line)) return true
  }
  return false
}

/** What the copy action puts on the clipboard. */
export function plainVisibleText(text: string): string {
  return markdownToPlainText(normalizeVisibleText(text))
}
