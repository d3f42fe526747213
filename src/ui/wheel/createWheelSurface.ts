/*
 * Carries out the wheel motion's reads, scrolls and repaints on a DOM element. Element and look
 * are asked for anew on each use, so one surface goes on working when either is replaced. Without
 * an element, reads give 0 or false and writes do nothing.
 */
import { scrollBehavior } from '@/pagestack/prefersStillness.ts'
import type { WheelSurface } from './createWheelMotion.ts'
import type { WheelColumnConfig } from './wheelGeometry.ts'

export interface WheelLook {
  skin: WheelColumnConfig
  activeColor: string
  inactiveColor: string
  fontSize: number
  isPlaceholderRow(index: number): boolean
}

/** The scrolling element of a column; its rows are the children of its only child. */
export function createWheelSurface(
  findColumn: () => HTMLElement | null,
  currentLook: () => WheelLook,
): WheelSurface {
  const rows = () => Array.from(findColumn()?.firstElementChild?.children ?? []) as HTMLElement[]

  return {
    readOffset: () => findColumn()?.scrollTop ?? 0,
    canScroll() {
      const column = findColumn()
      return column !== null && column.scrollHeight - column.clientHeight > 0.5
    },
    // The motion reads the offset back right after a jump, so this must not be animated.
    jumpTo: top => findColumn()?.scrollTo({ top, behavior: 'instant' }),
    glideTo(top) {
      findColumn()?.scrollTo({ top, behavior: scrollBehavior() })
    },
    setSnapping(on) {
      const column = findColumn()
      if (column) column.style.scrollSnapType = on ? '' : 'none'
    },
    paint(to, from) {
      const look = currentLook()
      const { decayRadius } = look.skin
      rows().forEach((row, index) => {
        // Only rows near the old or new live row can change their look. Going from row 2 to 3 with
        // a radius of 1 repaints rows 1 to 4; with 0, just those two.
        const changes = from === undefined || [from, to].some(live => Math.abs(index - live) <= decayRadius)
        if (changes) paintRow(row, index, to, look)
      })
    },
  }
}

function paintRow(row: HTMLElement, index: number, liveIndex: number, look: WheelLook) {
  const cell = look.skin.cell(Math.abs(index - liveIndex))
  // A placeholder row keeps the inactive colour even when it is live, though it still gets
  // `data-live`.
  const isLit = cell.active && !look.isPlaceholderRow(index)
  row.toggleAttribute('data-live', index === liveIndex)
  Object.assign(row.style, {
    color: isLit ? look.activeColor : look.inactiveColor,
    opacity: String(cell.opacity),
    fontSize: `${cell.fontSize ?? look.fontSize}px`,
    fontWeight: String(cell.fontWeight ?? ''),
  })
}
