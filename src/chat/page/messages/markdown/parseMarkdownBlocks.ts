import type { MarkdownBlock } from './MarkdownBlock.ts'
import { isBlankLine, readMarkdownBlock } from './readMarkdownBlock.ts'

type Blocks = readonly MarkdownBlock[]

const LINE_BREAK = /\r\n?|\n/g

/** At least one block: a text without any is a paragraph as it stands. */
export const parseMarkdownBlocks = (text: string): Blocks => createMarkdownReader()(text)

/**
 * Reads a text that grows. Blocks that more text can't change are read once and stay the same objects,
 * so that nothing draws them again.
 */
export function createMarkdownReader(): (text: string) => Blocks {
  let lastText = ''
  let lastBlocks: Blocks = [{ type: 'paragraph', text: '' }]
  let finished: { blocks: Blocks; length: number } = { blocks: [], length: 0 }

  return text => {
    if (text === lastText) return lastBlocks
    if (!text.startsWith(lastText)) finished = { blocks: [], length: 0 }

    const rest = readBlocks(text.slice(finished.length))
    const blocks = [...finished.blocks, ...rest.blocks]
    finished = {
      blocks: blocks.slice(0, finished.blocks.length + rest.finishedCount),
      length: finished.length + rest.finishedLength,
    }
    lastText = text
    lastBlocks = blocks.length > 0 ? blocks : [{ type: 'paragraph', text }]
    return lastBlocks
  }
}

/** A block ends because of the line behind it, or because that line and the next one begin a table. */
const DECIDING_LINES = 2

function readBlocks(text: string) {
  const lines = text.split(LINE_BREAK)
  const lastLine = lines.length - 1
  const blocks: MarkdownBlock[] = []
  let finishedCount = 0
  let finishedLines = 0
  for (let line = 0; line <= lastLine; ) {
    if (isBlankLine(lines[line] ?? '')) {
      line++
      continue
    }
    const { block, end } = readMarkdownBlock(lines, line)
    blocks.push(block)
    // The last line may still grow.
    if (end + DECIDING_LINES <= lastLine) {
      finishedCount = blocks.length
      finishedLines = end
    }
    line = end
  }
  return { blocks, finishedCount, finishedLength: startOfLine(text, finishedLines) }
}

function startOfLine(text: string, line: number): number {
  let start = 0
  let passed = 0
  for (const { index, 0: lineBreak } of text.matchAll(LINE_BREAK)) {
    if (passed === line) break
    start = index + lineBreak.length
    passed++
  }
  return start
}
