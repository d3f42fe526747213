interface TouchHandlers {
  touchStart(): void
  touchEnd(): void
}

interface MouseHandlers {
  mouseDown(pointerY: number): void
  mouseMove(pointerY: number): boolean
  mouseUp(): void
}

/** Rows can be replaced under the finger, and its events go on to the row where it came down. */
export function followTouch(target: EventTarget, motion: TouchHandlers) {
  const finger = new AbortController()
  const listen = { signal: finger.signal, passive: true }
  const end = () => {
    finger.abort()
    motion.touchEnd()
  }
  target.addEventListener('touchend', end, listen)
  target.addEventListener('touchcancel', end, listen)
  motion.touchStart()
}

/** The mouse may leave the column while it drags it. */
export function followMouse(pointerY: number, motion: MouseHandlers) {
  const press = new AbortController()
  const move = (event: MouseEvent) => {
    // It was let go over a dialog of the browser, which told nobody.
    if (event.buttons === 0) end()
    else if (motion.mouseMove(event.clientY)) event.preventDefault()
  }
  const end = () => {
    press.abort()
    motion.mouseUp()
  }
  window.addEventListener('mousemove', move, { signal: press.signal })
  window.addEventListener('mouseup', end, { signal: press.signal })
  motion.mouseDown(pointerY)
}
