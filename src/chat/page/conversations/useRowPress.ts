import { type MouseEvent, type PointerEvent, useEffect, useRef } from 'react'
import { clock } from '@/shared/clock.ts'
import type { AnchorRect } from './placePopover.ts'

const CONV_ROW_LONG_PRESS_MS = 480
/** Further than this, the finger scrolls the list. */
const CONV_ROW_LONG_PRESS_SLOP_PX = 10

/** A row that answers a tap and, with `onLongPress`, a long press: never both. */
export function useRowPress(onTap: () => void, onLongPress?: (rect: AnchorRect) => void) {
  const press = useRef({ startY: 0, isLong: false, cancel: () => {} })
  useEffect(() => () => press.current.cancel(), [])

  const onClick = () => {
    if (!press.current.isLong) onTap()
    press.current.isLong = false
  }
  if (!onLongPress) return { onClick }

  const cancel = () => press.current.cancel()
  return {
    onClick,
    onPointerDown({ currentTarget, clientY }: PointerEvent<HTMLElement>) {
      cancel()
      press.current = {
        startY: clientY,
        isLong: false,
        cancel: clock.after(CONV_ROW_LONG_PRESS_MS, () => {
          press.current.isLong = true
          onLongPress(currentTarget.getBoundingClientRect())
        }),
      }
    },
    onPointerMove({ clientY }: PointerEvent) {
      if (Math.abs(clientY - press.current.startY) > CONV_ROW_LONG_PRESS_SLOP_PX) cancel()
    },
    onPointerUp: cancel,
    onPointerCancel: cancel,
    // The system would offer a menu of its own.
    onContextMenu: (event: MouseEvent) => event.preventDefault(),
  }
}
