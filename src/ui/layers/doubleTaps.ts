import { useEffect } from 'react'

/** The two halves of a double tap come sooner after each other. */
export const DOUBLE_TAP_MS = 500
const SAME_PLACE_PX = 24

/** What has opened since the last tap that counted, and is still open. */
const justOpened = new Set<HTMLElement>()

/** For what a tap brings up under the finger: the second half of a double tap isn't meant for it. */
export function useDoubleTapGuard(layer: HTMLElement | null) {
  useEffect(() => {
    if (!layer) return
    justOpened.add(layer)
    return () => void justOpened.delete(layer)
  }, [layer])
}

/** For what costs something at once: it takes no second half of a double tap that began on something else. */
export const noDoubleTap = { 'data-no-double-tap': true }

/** Drops the second halves of double taps that aren't meant. Called once, before React listens on `app`. */
export function dropDoubleTaps(app: HTMLElement) {
  let last = { at: Number.NEGATIVE_INFINITY, x: 0, y: 0 }
  /** What costs something, and was hit by the last tap that counted. Whoever taps on there tries again. */
  let lastCostly: Element | null = null
  let isDropped = false

  /** Their own time counts: on a slow phone the second tap waits until the layer is drawn. */
  function judge({ timeStamp: at, clientX: x, clientY: y, target }: MouseEvent) {
    const isSecondHalf = Math.hypot(x - last.x, y - last.y) < SAME_PLACE_PX && at - last.at < DOUBLE_TAP_MS
    const costly = target instanceof Element ? target.closest('[data-no-double-tap]') : null
    isDropped = isSecondHalf && (justOpened.size > 0 || (costly !== null && costly !== lastCostly))
    last = { at, x, y }
    if (isDropped) return
    justOpened.clear()
    lastCostly = costly
  }

  function handle(event: MouseEvent) {
    // Keys and scripts click, too.
    if (event.detail === 0) return
    // The click that follows belongs to the same tap.
    if (event.type === 'mousedown') judge(event)
    if (!isDropped) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }

  app.addEventListener('mousedown', handle, true)
  app.addEventListener('click', handle, true)
}
