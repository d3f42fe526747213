/*
 * Shows the question in two lines and, if it is long, lets a tap open the full text. The open card
 * is laid over the short one, which stays in place, so nothing below moves. Without a question
 * nothing is drawn.
 */
import { type CSSProperties, type SyntheticEvent, useState } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { TapBox } from '@/ui/TapBox.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * Counted by string length: 28 still is short, 29 can be opened.
 */
const ASK_CARD_LONG_CHARS = 28

const isLongQuestion = (question: string) => question.length > ASK_CARD_LONG_CHARS

/** What is asked, in sight during the whole cast. A long question opens over what is below. */
export function LiuyaoAskCard({ q, style }: { q?: string; style?: CSSProperties }) {
  // Stands before the early return, since hooks must run in the same order at each render.
  const [isExpanded, setExpanded] = useState(false)
  if (!q) return null
  const isLong = isLongQuestion(q)

  // A finger on the card neither shakes the coins nor turns the page below.
  const stop = (event: SyntheticEvent) => event.stopPropagation()

  // The outer box stops events only after they have bubbled through TapBox, so its own tap still
  // works. A short question gets neither a tap handler nor aria-expanded.
  return (
    <div
      role="none"
      className="mx-auto w-full max-w-312 font-body"
      style={style}
      onPointerDown={stop}
      onClick={stop}
    >
      <TapBox
        aria-expanded={isLong ? isExpanded : undefined}
        className={classNames('relative', isExpanded && 'active:opacity-100')}
        onClick={isLong ? () => setExpanded(!isExpanded) : undefined}
        {...testIdProps('chat.liuyao.ask-card')}
      >
        <div className="rounded-12 border border-ink/12 bg-ink/5 px-14 pt-8 pb-9">
          <AskCardHead hint={isLong && '点击展开 ▾'} />
          <p
            className="mt-2 line-clamp-2 text-14 text-ink leading-[1.5]"
            {...testIdProps('chat.liuyao.ask-card-question')}
          >
            「{q}」
          </p>
        </div>
        {isExpanded && (
          <div
            className="absolute inset-x-0 top-0 z-30 animate-mask-in rounded-12 border border-ink/16 bg-paper px-14 pt-8 pb-9 shadow-[0_1rem_2.5rem_rgba(0,0,0,.55)]"
            {...testIdProps('chat.liuyao.ask-card-expanded')}
          >
            <AskCardHead hint="点击收起 ▴" />
            <p className="tv-prose mt-2 max-h-144 touch-pan-y overflow-y-auto overscroll-contain text-14 text-ink leading-[1.6]">
              「{q}」
            </p>
            <p className="mt-6 text-center text-11 text-ink-faint">上下滑动查看 · 点击收起</p>
          </div>
        )}
      </TapBox>
    </div>
  )
}

/**
 * Shared by both cards so that the heading stays in the same spot when one covers the other; a
 * false hint leaves out the right side.
 */
const AskCardHead = ({ hint }: { hint: string | false }) => (
  <div className="flex justify-between text-11 text-ink-faint">
    <span className="tracking-[0.2em]">所 问</span>
    {hint && <span>{hint}</span>}
  </div>
)
