/*
 * Shows one recorded step of the model as a section that folds, cut into labelled blocks by
 * `buildLlmIoBlocks`. The section starts open and its blocks closed, so that one first sees a list
 * of headings with short previews. Both kinds of header toggle on a tap and also hold small
 * buttons, which keep their clicks to themselves.
 */
import { type MouseEvent, useState } from 'react'
import type { LlmIoFrame } from '@/chat/engine/stream/ChatStreamEvent.ts'
import { copyText } from '@/platform/clipboard.ts'
import { textOf } from '@/shared/looseFields.ts'
import { TapBox } from '@/ui/TapBox.tsx'
import { MarkdownText } from '../messages/markdown/MarkdownText.tsx'
import { buildLlmIoBlocks, type LlmIoBlock, llmIoPreview, prettyJson } from './buildLlmIoBlocks.ts'

export function LlmIoFrameView({ frame }: { frame: LlmIoFrame }) {
  const [isOpen, setIsOpen] = useState(true)
  return (
    <section className="mb-12 rounded-8 border border-hair text-12">
      <TapBox
        className="flex cursor-pointer items-center gap-10 bg-paper-2 px-10 py-7 text-ink"
        onClick={() => setIsOpen(!isOpen)}
      >
        <span className="min-w-0 flex-1 truncate">
          step {frame.stepIndex} · {textOf(frame.modelId) || '?'}
        </span>
        <SmallButton onClick={() => copyTextQuietly(prettyJson(frame))}>复制整帧</SmallButton>
        {isOpen ? '收起' : '展开'}
      </TapBox>
      {isOpen && buildLlmIoBlocks(frame).map(block => <LlmIoBlockView key={block.key} block={block} />)}
    </section>
  )
}

/**
 * Only a `text` block can be drawn as Markdown, with a button to see its source; any other kind
 * goes into a `pre` as it is. Copying takes the source text in either view.
 */
function LlmIoBlockView({ block: { label, meta, kind, text } }: { block: LlmIoBlock }) {
  // Lives as long as the block is mounted: folding the whole frame removes its blocks, so they
  // come back closed and out of raw mode.
  const [isOpen, setIsOpen] = useState(false)
  const [isRaw, setIsRaw] = useState(false)
  return (
    <div className="border-hair border-t px-10 py-6">
      <TapBox className="flex cursor-pointer items-center gap-6" onClick={() => setIsOpen(!isOpen)}>
        <span>{isOpen ? '▾' : '▸'}</span>
        <span className="shrink-0 text-ink">{label}</span>
        <span className="min-w-0 flex-1 truncate text-ink-faint">
          {meta} {!isOpen && <span className="font-mono">{llmIoPreview(text)}</span>}
        </span>
        {isOpen && kind === 'text' && (
          <SmallButton onClick={() => setIsRaw(!isRaw)}>{isRaw ? 'md' : 'raw'}</SmallButton>
        )}
        <SmallButton onClick={() => copyTextQuietly(text)}>复制</SmallButton>
      </TapBox>
      {isOpen &&
        (kind === 'text' && !isRaw ? (
          <MarkdownText text={text} variant="shixiong" />
        ) : (
          <pre className="whitespace-pre-wrap break-all font-mono text-[11px] leading-[1.5]">{text}</pre>
        ))}
    </div>
  )
}

/**
 * A failed copy is swallowed here, as the rejected promise would otherwise go unhandled.
 */
const copyTextQuietly = (text: string) => void copyText(text).catch(() => {})

/** In a header that opens and closes with a tap of its own. */
function SmallButton({ onClick, children }: { onClick: () => void; children: string }) {
  function handleClick(event: MouseEvent) {
    // Without this, the click would also reach the `TapBox` around the button, and copying would
    // fold or unfold the frame or the block.
    event.stopPropagation()
    onClick()
  }
  return (
    <button type="button" className="shrink-0 cursor-pointer text-cinnabar" onClick={handleClick}>
      {children}
    </button>
  )
}
