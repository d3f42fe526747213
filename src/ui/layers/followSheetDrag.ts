import { clock } from '@/shared/clock.ts'
import {
  DRAG_COMMIT_THRESHOLD_PX,
  dragDistance,
  IDLE_SHEET_DRAG,
  SHEET_SETTLE_MS,
  type SheetDrag,
  sheetExitOffset,
  shouldDismissSheet,
} from './sheetDrag.ts'

interface DragListener {
  onDrag: (drag: SheetDrag) => void
  /** The sheet was thrown out and is out of sight. */
  onDismiss: () => void
}

interface Press {
  x: number
  y: number
  timeMs: number
  isCommitted: boolean
}

export const firstTouchOf = (event: TouchEvent): Touch | undefined =>
  event.touches[0] ?? event.changedTouches[0]

const readWindowHeight = (): number | undefined => window.innerHeight || undefined

/** Lets a finger pull `panel` down. The answer stops listening. */
export function followSheetDrag(panel: HTMLElement, { onDrag, onDismiss }: DragListener): () => void {
  let press: Press | null = null
  let distance = 0
  let stopSettling = () => {}

  function settle(y: number, whenSettled?: () => void) {
    onDrag({ active: false, settling: true, y })
    stopSettling = clock.after(SHEET_SETTLE_MS, () => {
      whenSettled?.()
      onDrag(IDLE_SHEET_DRAG)
    })
  }

  function start(event: TouchEvent) {
    // A second finger changes nothing: the sheet hangs on the first.
    if (press?.isCommitted) return
    const touch = firstTouchOf(event)
    press = null
    if (!touch || !standsAtTop(event.target, panel)) return
    stopSettling()
    distance = 0
    press = { x: touch.clientX, y: touch.clientY, timeMs: clock.now(), isCommitted: false }
  }

  function move(event: TouchEvent) {
    const touch = firstTouchOf(event)
    if (!press || !touch) return
    const down = dragDistance(press.y, touch.clientY)
    const sideways = Math.abs(touch.clientX - press.x)
    if (!press.isCommitted) {
      if (down < DRAG_COMMIT_THRESHOLD_PX || down < sideways) return
      // The browser is already scrolling the content with this finger.
      if (!event.cancelable || !standsAtTop(event.target, panel)) return
      press.isCommitted = true
    }
    distance = down
    event.preventDefault()
    onDrag({ active: true, settling: false, y: down })
  }

  function end(event: TouchEvent) {
    if (!press) return
    const { isCommitted, timeMs } = press
    press = null
    if (!isCommitted) return onDrag(IDLE_SHEET_DRAG)
    event.preventDefault()
    const velocity = distance / Math.max(clock.now() - timeMs, 1)
    if (shouldDismissSheet(distance, velocity)) settle(sheetExitOffset(readWindowHeight()), onDismiss)
    else settle(0)
  }

  function cancel() {
    if (!press) return
    press = null
    settle(0)
  }

  const listeners = { touchstart: start, touchmove: move, touchend: end, touchcancel: cancel }
  const types = Object.keys(listeners) as (keyof typeof listeners)[]
  // A passive listener could not keep the content from scrolling along.
  for (const type of types) panel.addEventListener(type, listeners[type], { passive: false })
  return () => {
    stopSettling()
    for (const type of types) panel.removeEventListener(type, listeners[type])
  }
}

/** A list that is scrolled down needs the finger itself, to scroll back up. */
function standsAtTop(target: EventTarget | null, panel: HTMLElement): boolean {
  for (let element = target as Element | null; element; element = element.parentElement) {
    if (element.scrollTop > 0) return false
    if (element === panel) return true
  }
  return true
}
