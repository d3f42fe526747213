/**
 * Cuts the words of a block into styled pieces, in two passes over the same helper. `splitBy`
 * first takes out the links and gives the text between them to `parseSpans`, which calls it again
 * for the spans and leaves the rest plain. Marks without a partner stay in the text, and an empty
 * text gives no tokens.
 */
export type InlineToken =
  | { type: 'text' | 'code' | 'strong' | 'delete' | 'em'; text: string }
  | { type: 'link'; text: string; href: string }

const LINK = /!?\[([^\]]*)\]\(([^)\s]+)(?:\s+"[^"]*")?\)/g

/** One group for each kind, in the order of `SPAN_TYPES`. */
const SPAN = /`([^`\n]+)`|\*\*([^*\n]+)\*\*|__([^_\n]+)__|~~([^~\n]+)~~|\*([^*\n]+)\*|_([^_\n]+)_/g
const SPAN_TYPES = ['code', 'strong', 'strong', 'delete', 'em', 'em'] as const

/** Links come first and spans aren't nested, so each piece of the text belongs to one token. */
export function parseInlineMarkdown(text: string): InlineToken[] {
  // A link without a label shows its address: `[](u)` reads `u`.
  return splitBy(text, LINK, parseSpans, ([, label, href = '']) => ({
    type: 'link',
    text: label || href,
    href,
  }))
}

const parseSpans = (text: string): InlineToken[] =>
  splitBy(text, SPAN, plainText, ([, ...contents]) => {
    // Only the group that matched is defined. `__z__` fills the third, so index 2 gives `strong`.
    const kind = contents.findIndex(content => content !== undefined)
    return { type: SPAN_TYPES[kind] ?? 'text', text: contents[kind] ?? '' }
  })

const plainText = (text: string): InlineToken[] => [{ type: 'text', text }]

function splitBy(
  text: string,
  pattern: RegExp,
  between: (text: string) => InlineToken[],
  toToken: (match: RegExpExecArray) => InlineToken,
): InlineToken[] {
  const tokens: InlineToken[] = []
  let end = 0
  const addTextUpTo = (start: number) => {
    // Neighbouring matches leave no empty token between them.
    if (start > end) tokens.push(...between(text.slice(end, start)))
  }
  for (const match of text.matchAll(pattern)) {
    addTextUpTo(match.index)
    tokens.push(toToken(match))
    end = match.index + match[0].length
  }
  addTextUpTo(text.length)
  return tokens
}
