import { type PointerEvent, useRef } from 'react'

export interface Point {
  x: number
  y: number
}

/** What a finger does on its way over the glass. */
export interface FingerWay {
  move(to: Point): void
  lift(): void
}

const pointOf = ({ clientX, clientY }: PointerEvent): Point => ({ x: clientX, y: clientY })

/** Follows one finger, or the mouse with its first button, from the touch until it leaves. */
export function useFinger(press: (at: Point) => FingerWay) {
  const current = useRef<FingerWay | null>(null)

  function handleLift({ isPrimary }: PointerEvent) {
    if (!isPrimary) return
    current.current?.lift()
    current.current = null
  }

  return {
    onPointerDown(event: PointerEvent) {
      if (event.isPrimary && event.button === 0) current.current = press(pointOf(event))
    },
    onPointerMove(event: PointerEvent) {
      if (event.isPrimary) current.current?.move(pointOf(event))
    },
    onPointerUp: handleLift,
    onPointerCancel: handleLift,
    onPointerLeave: handleLift,
  }
}
