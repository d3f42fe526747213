export const CODE_FENCE_PATTERN = /^\s*```/
export const RULE_PATTERN = /^\s*-{3,}\s*$/
export const TABLE_DELIMITER_PATTERN = /^\s*\|?\s*:?-{3,}:?\s*(?:\|\s*:?-{3,}:?\s*)+\|?\s*$/

/** A row has two cells or more. */
export function isTableRow(line: string): boolean {
  return line.includes('|') && withoutOuterBars(line).includes('|')
}

export function splitTableCells(line: string): string[] {
  return withoutOuterBars(line)
    .split('|')
    .map(cell => cell.trim())
}

const withoutOuterBars = (line: string) => line.trim().replace(/^\|/, '').replace(/\|$/, '')

/** Each mark goes once and in this order, so a quoted list item loses both of its marks. */
export function stripBlockMarks(line: string): string {
  return line
    .replace(/^ {0,3}#{1,6}\s+/, '')
    .replace(/^ {0,3}>\s?/, '')
    .replace(/^\s*[-*+]\s+\[[ xX]\]\s+/, '')
    .replace(/^\s*[-*+]\s+/, '')
    .replace(/^\s*\d+[.)]\s+/, '')
}

/** At most one empty line in a row, none at either end. */
export function collapseBlankLines(lines: readonly string[]): string[] {
  const kept: string[] = []
  for (const line of lines.map(line => line.trimEnd())) {
    if (line !== '' || (kept.length > 0 && kept.at(-1) !== '')) kept.push(line)
  }
  if (kept.at(-1) === '') kept.pop()
  return kept
}
