import {
  CODE_FENCE_PATTERN,
  collapseBlankLines,
  isTableRow,
  RULE_PATTERN,
  splitTableCells,
  stripBlockMarks,
  TABLE_DELIMITER_PATTERN,
} from './markdownLines.ts'

/** The words of a reply, for copying, quoting and speaking. Its grammar is wider than what bubbles draw. */
export function markdownToPlainText(text: string): string {
  const lines: string[] = []
  let isCode = false
  for (const line of text.replace(/\r\n?/g, '\n').split('\n')) {
    if (CODE_FENCE_PATTERN.test(line)) isCode = !isCode
    else if (isCode) lines.push(line)
    else lines.push(...plainLine(line))
  }
  return collapseBlankLines(lines).join('\n').trim()
}

/** Nothing for a line that only draws. */
function plainLine(line: string): string[] {
  if (line.trim() === '') return ['']
  if (RULE_PATTERN.test(line) || TABLE_DELIMITER_PATTERN.test(line)) return []
  if (!isTableRow(line)) return [stripInlineMarkdown(stripBlockMarks(line))]
  const cells = splitTableCells(line).map(stripInlineMarkdown).filter(Boolean)
  return cells.length > 0 ? [cells.join('  ')] : []
}

/** Order matters: images before links, and double marks before single ones. */
const INLINE_MARKS: readonly [RegExp, string][] = [
  [/!\[([^\]]*)\]\((?:\\.|[^)\\])*\)/g, '$1'],
  [/\[([^\]]+)\]\((?:\\.|[^)\\])*\)/g, '$1'],
  [/`([^`]+)`/g, '$1'],
  [/\*\*([^*\n]+)\*\*/g, '$1'],
  [/__([^_\n]+)__/g, '$1'],
  [/~~([^~\n]+)~~/g, '$1'],
  [/\*([^*\n]+)\*/g, '$1'],
  [/_([^_\n]+)_/g, '$1'],
  [/<((?:https?:\/\/|mailto:)[^>]+)>/gi, '$1'],
  [/<\/?[a-z!][^>]*>/gi, ''],
  [/\\([\\`*{}[\]()#+\-.!|>_])/g, '$1'],
  [/[ \t]{2,}/g, ' '],
]

export function stripInlineMarkdown(text: string): string {
  return INLINE_MARKS.reduce((rest, [mark, replacement]) => rest.replace(mark, replacement), text).trim()
}
