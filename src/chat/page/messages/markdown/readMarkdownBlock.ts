/*
 * Reads the one block that begins at a given line and tells where the next may begin. Each reader
 * answers null when the line isn't its kind, and otherwise uses `endOfRun` to find how far the
 * block goes. The caller goes on from `end`, so every block has to take at least one line.
 */
import {
  CODE_FENCE_PATTERN,
  isTableRow,
  RULE_PATTERN,
  splitTableCells,
  TABLE_DELIMITER_PATTERN,
} from '@/chat/engine/messages/markdownLines.ts'
import type { MarkdownBlock } from './MarkdownBlock.ts'

type Lines = readonly string[]

interface ReadBlock {
  block: MarkdownBlock
  /** The first line behind the block. */
  end: number
}

const OPENING_FENCE = /^\s*```([\w-]+)?\s*$/
const CLOSING_FENCE = /^\s*```\s*$/
/**
 * The space behind the marks is required, so `#题` is text, and so are seven marks in a row.
 */
const HEADING = /^ {0,3}(#{1,6})\s+(.+)$/
const QUOTED_LINE = /^\s*> ?/
const ORDERED_ITEM = /^\s*(\d+)[.)]\s+/
const BULLET_ITEM = /^\s*[-*+]\s+/

export const isBlankLine = (line: string) => line.trim() === ''

/** The block that begins with this line, which isn't blank. The first kind that fits decides. */
export function readMarkdownBlock(lines: Lines, start: number): ReadBlock {
  // The paragraph takes whatever it is given, so it has to come last.
  return (
    readCode(lines, start) ??
    readRule(lines, start) ??
    readHeading(lines, start) ??
    readQuote(lines, start) ??
    readTable(lines, start) ??
    readList(lines, start) ??
    readParagraph(lines, start)
  )
}

/** The first line from `from` on that doesn't belong to the block any more. */
function endOfRun(lines: Lines, from: number, belongs: (line: string, index: number) => boolean): number {
  let end = from
  // Past the last line there is only undefined, which ends the run at `lines.length`. The index is
  // passed along for checks that need to look at the next line too.
  for (let line = lines[end]; line !== undefined && belongs(line, end); line = lines[end]) end++
  return end
}

function readCode(lines: Lines, start: number): ReadBlock | null {
  const fence = OPENING_FENCE.exec(lines[start] ?? '')
  if (!fence) return null
  // Nothing but a closing fence ends code, not even a blank line. For the lines "```", `x`, `- y`
  // this gives 3, and the block's end is held at 3 as well, not one past the text.
  const end = endOfRun(lines, start + 1, line => !CLOSING_FENCE.test(line))
  const [, lang] = fence
  const text = lines.slice(start + 1, end).join('\n')
  // Code whose end hasn't arrived yet runs to the end of the text.
  return { block: { type: 'code', ...(lang && { lang }), text }, end: Math.min(end + 1, lines.length) }
}

function readRule(lines: Lines, start: number): ReadBlock | null {
  return RULE_PATTERN.test(lines[start] ?? '') ? { block: { type: 'rule' }, end: start + 1 } : null
}

function readHeading(lines: Lines, start: number): ReadBlock | null {
  // A line that doesn't match leaves `marks` empty, which a real heading never has.
  const [, marks = '', text = ''] = HEADING.exec(lines[start] ?? '') ?? []
  if (!marks) return null
  return { block: { type: 'heading', level: marks.length, text: text.trim() }, end: start + 1 }
}

function readQuote(lines: Lines, start: number): ReadBlock | null {
  const end = endOfRun(lines, start, line => QUOTED_LINE.test(line))
  if (end === start) return null
  // Takes one `>` off each line, so a quote in a quote keeps its inner mark: `> > b` becomes `>
  // b`.
  const text = lines.slice(start, end).map(line => line.replace(QUOTED_LINE, ''))
  return { block: { type: 'quote', text: text.join('\n').trim() }, end }
}

const isTableStart = (lines: Lines, index: number) =>
  isTableRow(lines[index] ?? '') && TABLE_DELIMITER_PATTERN.test(lines[index + 1] ?? '')

function readTable(lines: Lines, start: number): ReadBlock | null {
  if (!isTableStart(lines, start)) return null
  // The headers and the line below them take two lines. There may be no rows yet.
  const end = endOfRun(lines, start + 2, isTableRow)
  const rows = lines.slice(start + 2, end).map(splitTableCells)
  return { block: { type: 'table', headers: splitTableCells(lines[start] ?? ''), rows }, end }
}

function readList(lines: Lines, start: number): ReadBlock | null {
  const firstLine = lines[start] ?? ''
  const number = ORDERED_ITEM.exec(firstLine)?.[1]
  if (number === undefined && !BULLET_ITEM.test(firstLine)) return null

  const ordered = number !== undefined
  // The first line settles the kind for the whole run: a bullet below numbered items ends their
  // list and begins another.
  const marker = ordered ? ORDERED_ITEM : BULLET_ITEM
  const end = endOfRun(lines, start, line => marker.test(line))
  const items = lines.slice(start, end).map(line => line.replace(marker, '').trim())
  const first = Number(number)
  // A bullet has no number, which gives NaN here, and neither that nor 0 nor a number too large to
  // be exact becomes a `start`.
  const isDrawable = Number.isSafeInteger(first) && first > 0
  return { block: { type: 'list', ordered, items, ...(isDrawable && { start: first }) }, end }
}

function readParagraph(lines: Lines, start: number): ReadBlock {
  // The first line is taken without a check, even if it looks like the start of something else.
  // Otherwise such a line would give an empty block and the caller would never get past it.
  const end = endOfRun(lines, start + 1, (line, index) => !endsParagraph(lines, line, index))
  const text = lines.slice(start, end).map(line => line.trim())
  return { block: { type: 'paragraph', text: text.join('\n') }, end }
}

/**
 * A rule isn't among these: `---` right below text stays in the paragraph, and is a rule only
 * where a block begins.
 */
function endsParagraph(lines: Lines, line: string, index: number): boolean {
  return (
    isBlankLine(line) ||
    [CODE_FENCE_PATTERN, HEADING, QUOTED_LINE, ORDERED_ITEM, BULLET_ITEM].some(start => start.test(line)) ||
    isTableStart(lines, index)
  )
}
