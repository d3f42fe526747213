import { type PointerEvent, useRef, useState } from 'react'

/** How far a row slides to uncover its delete button. */
const SWIPE_DELETE_WIDTH = 80
const TAP_MOVEMENT = 4

interface Press {
  x: number
  baseOffset: number
}

/** A row that slides aside. The browser keeps vertical movements for scrolling and ends the press then. */
export function useSwipe(onTap: () => void) {
  const [isOpen, setOpen] = useState(false)
  const [dragOffset, setDragOffset] = useState<number | null>(null)
  const press = useRef<Press | null>(null)
  const hasMoved = useRef(false)
  const restOffset = isOpen ? -SWIPE_DELETE_WIDTH : 0
  const offset = dragOffset ?? restOffset

  const release = () => {
    if (!press.current) return
    press.current = null
    setDragOffset(null)
  }

  return {
    offset,
    isDragging: dragOffset !== null,
    handlers: {
      onPointerDown({ isPrimary, button, clientX }: PointerEvent) {
        if (!isPrimary || button !== 0) return
        hasMoved.current = false
        press.current = { x: clientX, baseOffset: restOffset }
      },
      onPointerMove({ clientX, currentTarget, pointerId }: PointerEvent) {
        if (!press.current) return
        const movement = clientX - press.current.x
        if (!hasMoved.current && Math.abs(movement) <= TAP_MOVEMENT) return
        if (!hasMoved.current) currentTarget.setPointerCapture(pointerId)
        hasMoved.current = true
        const dragged = Math.max(-SWIPE_DELETE_WIDTH, Math.min(0, press.current.baseOffset + movement))
        setDragOffset(dragged)
        // Decided here: a quick finger lifts before its last movement is drawn.
        setOpen(dragged < -SWIPE_DELETE_WIDTH / 2)
      },
      onPointerUp: release,
      onPointerCancel: release,
      onClick() {
        if (hasMoved.current) hasMoved.current = false
        else if (isOpen) setOpen(false)
        else onTap()
      },
    },
  }
}
