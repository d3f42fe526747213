/*
 * Turns the drag states reported by `followSheetDrag` into an inline style for the panel, and
 * resets them when the panel goes.
 */
import { type CSSProperties, useEffect, useRef, useState } from 'react'
import { followSheetDrag } from './followSheetDrag.ts'
import { IDLE_SHEET_DRAG, SHEET_SETTLE_MS } from './sheetDrag.ts'

const SETTLE_TRANSITION = `transform ${SHEET_SETTLE_MS}ms cubic-bezier(0.22, 0.61, 0.36, 1)`

/** Follows the finger on `panel`; without a panel nothing can be dragged. */
export function useSheetDrag(panel: HTMLElement | null, onDismiss: () => void) {
  const [drag, setDrag] = useState(IDLE_SHEET_DRAG)
  // The ref lets the effect depend on `panel` alone: a new `onDismiss` doesn't restart the
  // follower in the middle of a drag.
  const latestDismiss = useRef(onDismiss)
  useEffect(() => {
    latestDismiss.current = onDismiss
  })

  useEffect(() => {
    if (!panel) return
    const stop = followSheetDrag(panel, { onDrag: setDrag, onDismiss: () => latestDismiss.current() })
    return () => {
      stop()
      setDrag(IDLE_SHEET_DRAG)
    }
  }, [panel])

  const { active, settling, y } = drag
  const style: CSSProperties | undefined =
    active || settling
      ? { transform: `translateY(${y}px)`, transition: settling ? SETTLE_TRANSITION : 'none' }
      : undefined
  // Settling at `y` 0 is the way back to rest, not out.
  return { style, isLeaving: settling && y > 0 }
}
