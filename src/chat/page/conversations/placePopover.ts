import type { PressedRect } from '../messages/useLongPress.ts'

export interface PopoverPlacement {
  left: number
  top: number
  /** Towards the anchor. */
  arrow: 'down' | 'up'
  arrowLeft: number
  width: number
}

/** Above the anchor where there is room, else below it; centred on it, but never off the screen. All in px. */
export function placePopover(
  width: number,
  height: number,
  anchor: PressedRect,
  viewportWidth: number,
  { gap = 8, minTop = 64, edge = 12, arrowInset = 18 } = {},
): PopoverPlacement {
  const centre = anchor.left + anchor.width / 2
  const left = Math.min(Math.max(centre - width / 2, edge), viewportWidth - width - edge)
  const topAbove = anchor.top - height - gap
  const fitsAbove = topAbove >= minTop
  return {
    left,
    top: fitsAbove ? topAbove : anchor.bottom + gap,
    arrow: fitsAbove ? 'down' : 'up',
    arrowLeft: Math.min(Math.max(centre - left, arrowInset), width - arrowInset),
    width,
  }
}
