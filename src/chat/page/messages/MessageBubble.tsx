/*
 * Draws the frame of a bubble around its children. `dimmed` reaches the class recipe under the
 * name `queued`, and what the long press needs is spread on the same element.
 */
import type { ReactNode } from 'react'
import { bubbleClass } from '@/ui/classRecipes.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { CHAT_BUBBLE_MAX_WIDTH } from './bubbleMetrics.ts'
import { type PressedRect, useLongPress } from './useLongPress.ts'

interface MessageBubbleProps {
  kind: 'me' | 'shixiong'
  dimmed: boolean
  /**
   * May be missing. The hook is called all the same, as React needs the same hooks in each draw.
   */
  onLongPress?: (rect: PressedRect) => void
  className?: string
  tid: string
  children: ReactNode
}

export const MessageBubble = ({
  kind,
  dimmed,
  onLongPress,
  className,
  tid,
  children,
}: MessageBubbleProps) => (
  <div
    className={bubbleClass(kind, { queued: dimmed, className })}
    style={{ maxWidth: CHAT_BUBBLE_MAX_WIDTH }}
    {...useLongPress(onLongPress)}
    {...testIdProps(tid)}
  >
    {children}
  </div>
)
