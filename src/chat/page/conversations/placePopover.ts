import type { PressedRect } from '../messages/useLongPress.ts'

export interface PopoverPlacement {
  left: number
  top: number
  /** Towards the anchor; none over it. */
  arrow: 'down' | 'up' | null
  arrowLeft: number
  width: number
}

/**
 * Above the anchor where there is room, else below it; centred on it, but never off the screen. An anchor that leaves no
 * room has it in the middle of the screen. All in px.
 */
export function placePopover(
  width: number,
  height: number,
  anchor: PressedRect,
  viewportWidth: number,
  { gap = 8, minTop = 64, edge = 12, arrowInset = 18, viewportHeight = Number.POSITIVE_INFINITY } = {},
): PopoverPlacement {
  const centre = anchor.left + anchor.width / 2
  const left = Math.min(Math.max(centre - width / 2, edge), viewportWidth - width - edge)
  const topAbove = anchor.top - height - gap
  const topBelow = anchor.bottom + gap
  const vertical =
    topAbove >= minTop
      ? ({ top: topAbove, arrow: 'down' } as const)
      : topBelow + height <= viewportHeight - edge
        ? ({ top: topBelow, arrow: 'up' } as const)
        : { top: (viewportHeight - height) / 2, arrow: null }
  return {
    left,
    ...vertical,
    arrowLeft: Math.min(Math.max(centre - left, arrowInset), width - arrowInset),
    width,
  }
}
