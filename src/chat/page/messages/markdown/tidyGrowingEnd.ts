import type { MarkdownBlock } from './MarkdownBlock.ts'
import { parseInlineMarkdown } from './parseInlineMarkdown.ts'

type Blocks = readonly MarkdownBlock[]

/** Only what follows tells whether this begins a heading, a list or a table. */
const UNDECIDED_LINE = /(^|\n)(#{1,6}|[-+>]|--|\d+[.)]?|\|.*(\n[|: -]*)?)$/
const HALF_A_LINK = /!?\[([^\]]*)\]\([^)]*$/
const MARKS_AT_END = /[*~`]+$/
const OPEN_MARK = /(\*\*|~~|[*`])\S.*$/

/** The end of a text that is still being typed, as it will look: readers never see a mark on its way. */
export function tidyGrowingEnd(blocks: Blocks): Blocks {
  const last = blocks.at(-1)
  const finished = blocks.slice(0, -1)
  switch (last?.type) {
    case 'paragraph':
    case 'heading':
    case 'quote': {
      const text = tidyWords(last.text.replace(UNDECIDED_LINE, ''))
      return text ? [...finished, { ...last, text }] : finished
    }
    case 'list':
      return [
        ...finished,
        { ...last, items: [...last.items.slice(0, -1), tidyWords(last.items.at(-1) ?? '')] },
      ]
    default:
      return blocks
  }
}

function tidyWords(text: string): string {
  const words = text.replace(HALF_A_LINK, '$1').replace(MARKS_AT_END, '')
  const last = parseInlineMarkdown(words).at(-1)
  const [, openMark = ''] = (last?.type === 'text' && OPEN_MARK.exec(last.text)) || []
  return words + openMark
}
