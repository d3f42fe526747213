/*
 * Follows one finger over the list and tells the caller when it has gone far enough to dismiss.
 * The functions keep nothing themselves: the caller stores the returned gesture and passes it to
 * the next move.
 */
import type { TouchEvent } from 'react'

const SWIPE_DISMISS_DISTANCE_PX = 8

/** A finger's way over the message list. */
export interface SwipeDismissState {
  startY: number | null
  /** It has put the composer away, and does so once. */
  dismissed: boolean
}

export const NO_SWIPE: SwipeDismissState = { startY: null, dismissed: false }

type ListTouch = Pick<TouchEvent, 'touches' | 'changedTouches'>

/**
 * When the last finger lifts, touches is empty and only changedTouches still has it.
 */
export const gestureClientY = ({ touches, changedTouches }: ListTouch): number | null =>
  (touches[0] ?? changedTouches[0])?.clientY ?? null

export const startSwipeDismiss = (event: ListTouch): SwipeDismissState => ({
  startY: gestureClientY(event),
  dismissed: false,
})

export function trackSwipeDismiss(gesture: SwipeDismissState, event: ListTouch) {
  const y = gestureClientY(event)
  // Up or down alike: from 200, 193 is too near and 192 enough.
  const hasTravelled =
    gesture.startY !== null && y !== null && Math.abs(y - gesture.startY) >= SWIPE_DISMISS_DISTANCE_PX
  return gesture.dismissed || !hasTravelled
    ? { gesture, shouldDismiss: false }
    : { gesture: { ...gesture, dismissed: true }, shouldDismiss: true }
}
