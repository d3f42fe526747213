import { type MouseEvent, type PointerEvent, useEffect, useRef } from 'react'
import { clock } from '@/shared/clock.ts'

const LONG_PRESS_MS = 350
/** A finger never lies quite still. */
const MAX_MOVE_PX = 10

/** Where on the screen the pressed element is: menus open beside it. */
export interface PressedRect {
  top: number
  bottom: number
  left: number
  width: number
}

function rectOf(element: HTMLElement): PressedRect {
  const { top, bottom, left, width } = element.getBoundingClientRect()
  return { top, bottom, left, width }
}

/**
 * Event handlers for an element that answers a long press, or the menu key while it has the focus. Letting go
 * afterwards counts as no tap, neither on the element nor on what it holds. Without `onLongPress` there are none.
 */
export function useLongPress(onLongPress?: (rect: PressedRect) => void, afterMs = LONG_PRESS_MS) {
  const press = useRef({ x: 0, y: 0, isLong: false, cancel: () => {} })
  useEffect(() => () => press.current.cancel(), [])
  if (!onLongPress) return {}

  const cancel = () => press.current.cancel()

  return {
    onPointerDown({ currentTarget, isPrimary, button, clientX: x, clientY: y }: PointerEvent<HTMLElement>) {
      cancel()
      press.current.isLong = false
      if (!isPrimary || button !== 0) return
      const stopWaiting = clock.after(afterMs, () => {
        press.current.isLong = true
        // The system would now select the word under the finger.
        currentTarget.style.userSelect = 'none'
        onLongPress(rectOf(currentTarget))
      })
      press.current = {
        x,
        y,
        isLong: false,
        cancel() {
          stopWaiting()
          currentTarget.style.userSelect = ''
        },
      }
    },
    onPointerMove({ clientX, clientY }: PointerEvent) {
      const { x, y } = press.current
      if (Math.hypot(clientX - x, clientY - y) > MAX_MOVE_PX) cancel()
    },
    onPointerUp: cancel,
    onPointerCancel: cancel,
    onContextMenu(event: MouseEvent<HTMLElement>) {
      const isByKey = event.button < 0 && event.target === event.currentTarget
      if (isByKey || press.current.isLong) event.preventDefault()
      if (isByKey) onLongPress(rectOf(event.currentTarget))
    },
    onClickCapture(event: MouseEvent) {
      if (!press.current.isLong) return
      press.current.isLong = false
      event.preventDefault()
      event.stopPropagation()
    },
  }
}
