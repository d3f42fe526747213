/*
 * Draws one block of a message, choosing the elements by its `type`. Words of paragraphs,
 * headings, quotes and list items go through InlineMarkdown, while code is shown letter for letter
 * and a table is left to MarkdownTable. Since the view is memoized, a block that stays the same
 * object isn't drawn again as long as its other props stay the same too.
 */
import { memo, type ReactNode } from 'react'
import { TypingTrail } from '../TypingTrail.tsx'
import { type Highlight, InlineMarkdown } from './InlineMarkdown.tsx'
import type { MarkdownBlock } from './MarkdownBlock.ts'
import { MarkdownTable } from './MarkdownTable.tsx'

interface MarkdownBlockViewProps extends Highlight {
  block: MarkdownBlock
  /** Stands right behind the last word of a heading or paragraph. */
  trailing?: ReactNode
  /** The words are still being typed. */
  typing?: boolean
}

/**
 * Indexed by level minus one. Levels 5 and 6 find nothing there and take the last size.
 */
const HEADING_SIZES = ['text-[1.25em]', 'text-[1.1875em]', 'text-[1.125em]', 'text-[1.0625em]']

export const MarkdownBlockView = memo(({ block, trailing, typing, ...highlight }: MarkdownBlockViewProps) => {
  // Gets the whole block, so it can follow the words as they change. Code, tables and rules are
  // drawn without it, and `trailing` shows only in paragraphs and headings.
  const trail = typing && <TypingTrail words={block} />
  switch (block.type) {
    case 'paragraph':
      return (
        <p>
          <InlineMarkdown text={block.text} {...highlight} />
          {trailing}
          {trail}
        </p>
      )
    case 'heading':
      return (
        <p
          className={`tv-markdown-heading font-semibold leading-[1.45] ${HEADING_SIZES[block.level - 1] ?? HEADING_SIZES.at(-1)}`}
        >
          <InlineMarkdown text={block.text} {...highlight} />
          {trailing}
          {trail}
        </p>
      )
    case 'quote':
      return (
        <blockquote className="border-cinnabar border-l-2 pl-10 text-ink-warm-70">
          <InlineMarkdown text={block.text} {...highlight} />
          {trail}
        </blockquote>
      )
    case 'list':
      // The trail is handed down because it belongs inside the last item, not below the list.
      return <MarkdownList list={block} trail={trail} {...highlight} />
    case 'code':
      return <MarkdownCode code={block} />
    case 'table':
      return <MarkdownTable table={block} />
    case 'rule':
      return <hr className="my-14 border-hair" />
  }
})

interface MarkdownListProps extends Highlight {
  list: Extract<MarkdownBlock, { type: 'list' }>
  trail: ReactNode
}

/**
 * Without a `start` an ordered list counts from 1; with `start` 3, two items are numbered 3 and 4.
 */
const MarkdownList = ({ list: { ordered, items, start = 1 }, trail, ...highlight }: MarkdownListProps) => (
  <div className="space-y-[0.35em]">
    {items.map((item, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the place of an item is its identity
      <div key={index} className="flex gap-[0.4em]">
        <span className="min-w-[0.9em] shrink-0 text-center text-ink-soft tabular-nums">
          {ordered ? `${start + index}.` : '·'}
        </span>
        <span className="min-w-0 flex-1">
          <InlineMarkdown text={item} {...highlight} />
          {index === items.length - 1 && trail}
        </span>
      </div>
    ))}
  </div>
)

const MarkdownCode = ({ code: { lang, text } }: { code: Extract<MarkdownBlock, { type: 'code' }> }) => (
  <div className="tavik-scrollbar-x-overlay rounded-8 bg-ink-warm-06 px-12 py-8 font-body text-[0.875em]">
    {lang && <div className="mb-2 text-11 text-ink-faint">{lang}</div>}
    <pre className="whitespace-pre font-body leading-[1.6]">{text}</pre>
  </div>
)
