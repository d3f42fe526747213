import { type ReactNode, useState } from 'react'
import { classNames } from '@/ui/classNames.ts'
import type { Highlight } from './InlineMarkdown.tsx'
import { MarkdownBlockView } from './MarkdownBlockView.tsx'
import { createMarkdownReader } from './parseMarkdownBlocks.ts'
import { tidyGrowingEnd } from './tidyGrowingEnd.ts'
import './markdown.css'

interface MarkdownTextProps extends Highlight {
  text: string
  /** Whose bubble it stands in: the user's is set a little tighter. */
  variant: 'me' | 'shixiong'
  /** More of the text is to come. */
  growing?: boolean
  /** Someone is writing at its end. */
  typing?: boolean
  /** Drawn behind the last word, when the text ends in a heading or paragraph. */
  trailing?: ReactNode
}

/** A message in the chat's small markdown dialect. While the text grows, only its last block is drawn again. */
export function MarkdownText({ text, variant, growing, typing, trailing, ...highlight }: MarkdownTextProps) {
  const [readBlocks] = useState(createMarkdownReader)
  const [isWhole] = useState(!growing)
  const blocks = growing ? tidyGrowingEnd(readBlocks(text)) : readBlocks(text)
  return (
    <div
      className={classNames(
        'tv-markdown min-w-0 grow font-chat',
        variant === 'me' ? 'leading-[1.55]' : 'leading-[1.7]',
        // No last line of a single character. Lines that have been typed stay as they are.
        isWhole && !growing && 'text-pretty',
      )}
    >
      {blocks.map((block, index) => (
        <MarkdownBlockView
          // biome-ignore lint/suspicious/noArrayIndexKey: the place of a block is its identity
          key={`${block.type}-${index}`}
          block={block}
          trailing={index === blocks.length - 1 ? trailing : undefined}
          typing={typing && index === blocks.length - 1}
          {...highlight}
        />
      ))}
    </div>
  )
}
