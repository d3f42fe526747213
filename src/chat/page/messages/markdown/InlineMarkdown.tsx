import { Fragment, memo } from 'react'
import { copyText } from '@/platform/clipboard.ts'
import { TapBox } from '@/ui/TapBox.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { type InlineToken, parseInlineMarkdown } from './parseInlineMarkdown.ts'

export interface Highlight {
  /** Shown in the accent colour where the text first says it. */
  highlightText?: string
  highlightTestId?: string
}

interface InlineMarkdownProps extends Highlight {
  text: string
}

/** The words of one block, with their styles. */
export const InlineMarkdown = memo(({ text, ...highlight }: InlineMarkdownProps) =>
  parseInlineMarkdown(text).map((token, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a text only grows at its end
    <Fragment key={index}>{drawToken(token, highlight)}</Fragment>
  )),
)

function drawToken(token: InlineToken, highlight: Highlight) {
  switch (token.type) {
    case 'text':
      return highlightedText(token.text, highlight)
    case 'code':
      return <code className="rounded-4 bg-ink-warm-06 px-4 py-1 font-body text-[0.9em]">{token.text}</code>
    case 'strong':
      return <strong className="font-semibold">{token.text}</strong>
    case 'em':
      return <em>{token.text}</em>
    case 'delete':
      return <del>{token.text}</del>
    case 'link':
      return (
        <TapBox
          as="span"
          className="cursor-pointer text-cinnabar underline underline-offset-3"
          onClick={() => copyLinkToClipboard(token.href)}
        >
          {token.text}
        </TapBox>
      )
  }
}

function highlightedText(
  text: string,
  { highlightText, highlightTestId = 'chat.onboarding-plus-guide-text' }: Highlight,
) {
  const start = highlightText ? text.indexOf(highlightText) : -1
  if (!highlightText || start < 0) return text
  return (
    <>
      {text.slice(0, start)}
      <span className="text-cinnabar" {...testIdProps(highlightTestId)}>
        {highlightText}
      </span>
      {text.slice(start + highlightText.length)}
    </>
  )
}

/** What a message links to is never opened from the chat; people can take the address along. */
function copyLinkToClipboard(href: string) {
  copyText(href).catch(() => {})
}
