/*
 * Lays out a card in the conversation as a row, with the avatar on the left and the card in a
 * column as wide as the widest bubble. The row carries the entrance animation and the test id,
 * while the long press belongs to the column alone, so pressing the avatar does nothing here.
 */
import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { riseInClass } from '@/ui/classRecipes.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { CHAT_BUBBLE_MAX_WIDTH } from '../messages/bubbleMetrics.ts'
import { ShixiongAvatar } from '../messages/MasterAvatar.tsx'
import { type PressedRect, useLongPress } from '../messages/useLongPress.ts'

interface DisplayCardRowProps {
  /** What is there already makes no entrance. */
  isNew?: boolean
  tid?: string
  onLongPress?: (rect: PressedRect) => void
  children: ReactNode
}

/** A card where the master's bubbles stand. */
export const DisplayCardRow = ({ isNew = true, tid, onLongPress, children }: DisplayCardRowProps) => (
  <div
    className={classNames('flex items-start gap-[10px]', isNew && riseInClass())}
    {...(tid && testIdProps(tid))}
  >
    <ShixiongAvatar />
    <div
      className="min-w-0 select-none [-webkit-touch-callout:none]"
      style={{ width: CHAT_BUBBLE_MAX_WIDTH }}
      {...useLongPress(onLongPress)}
    >
      {children}
    </div>
  </div>
)
