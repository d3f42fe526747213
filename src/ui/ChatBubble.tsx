/*
 * Draws one chat bubble on the side its kind calls for. `bubbleLayout` decides about alignment and
 * arrow, `bubbleClass` about the looks, and a hint with a pulsing dot stands below the content
 * while the bubble is queued.
 */
import type { ReactNode } from 'react'
import { type BubbleKind, bubbleClass } from './classRecipes.ts'
import { bubbleLayout, queuedHintFor } from './tokens/bubbleLayout.ts'

interface ChatBubbleProps {
  kind: BubbleKind
  /** Waits for the master's running answer. */
  queued?: boolean
  /** Invites to read on below. */
  arrow?: boolean
  className?: string
  children?: ReactNode
}

export function ChatBubble({ kind, queued, arrow, className, children }: ChatBubbleProps) {
  const layout = bubbleLayout(kind, { queued, arrow })
  // The hint depends on the kind as well; where `queuedHintFor` gives nothing, the whole line is
  // left out.
  const hint = queued ? queuedHintFor(kind) : null
  return (
    <div className="flex w-full" style={{ justifyContent: layout.align }}>
      <div className={bubbleClass(kind, { queued, className })}>
        {children}
        {layout.arrow && <div className="animate-ask-bob text-center">↓</div>}
        {hint && (
          <div className="mt-4 text-ink-faint text-sm">
            <span className="mr-4 inline-block animate-ink-pulse">•</span>
            {hint}
          </div>
        )}
      </div>
    </div>
  )
}
