/** Wheels count in fixed pixels, since that is what a scroll position is made of. */
export const WHEEL_ROW_HEIGHT = 34
export const WHEEL_VISIBLE_ROWS = 5

export interface WheelCell {
  opacity: number
  active: boolean
  fontSize?: number
  fontWeight?: number
}

/** How a column looks. */
export interface WheelColumnConfig {
  itemH: number
  visibleRows: number
  fontClassName: string
  /** The look of a row by its distance from the selected one. */
  cell(distance: number): WheelCell
  /** How many rows on either side of the selected one look different from the far ones. */
  decayRadius: number
  transition?: string
  /** Overrides the column's own wish for faded edges. */
  edgeFade?: boolean
}

export const DEFAULT_WHEEL_CONFIG: WheelColumnConfig = {
  itemH: WHEEL_ROW_HEIGHT,
  visibleRows: WHEEL_VISIBLE_ROWS,
  fontClassName: 'font-ui',
  cell: distance => (distance === 0 ? { opacity: 1, active: true } : { opacity: 0.4, active: false }),
  decayRadius: 0,
}

export function wheelColumnHeight({ itemH, visibleRows }: WheelColumnConfig): number {
  return itemH * visibleRows
}

/** Blank space before the first and after the last row, so that both can reach the middle. */
export function wheelSpacerHeight({ itemH, visibleRows }: WheelColumnConfig): number {
  return (itemH * (visibleRows - 1)) / 2
}

export function wheelIndexAt(offset: number, rowCount: number, rowHeight = WHEEL_ROW_HEIGHT): number {
  return Math.max(0, Math.min(Math.round(offset / rowHeight), rowCount - 1))
}

export function wheelOffsetOf(index: number, rowHeight = WHEEL_ROW_HEIGHT): number {
  return Math.max(0, index) * rowHeight
}

export function offsetsNearlyEqual(a: number, b: number, tolerance = 0.5): boolean {
  return Math.abs(b - a) <= tolerance
}

export function isOffRowPosition(
  offset: number,
  index: number,
  tolerance = 1,
  rowHeight = WHEEL_ROW_HEIGHT,
): boolean {
  return !offsetsNearlyEqual(offset, wheelOffsetOf(index, rowHeight), tolerance)
}

/** How far the row at `index` moved when a column's items were replaced; 0 when its item is gone. */
export function selectedItemShift<T>(oldItems: readonly T[], newItems: readonly T[], index: number): number {
  const item = oldItems[index]
  const position = item === undefined ? -1 : newItems.indexOf(item)
  return position < 0 ? 0 : position - index
}

/**
 * A column that keeps bouncing between two rows: small steps within one row whose direction changes at least
 * twice. A real move covers a row or more, and a column coming to rest has a step of almost nothing.
 */
export function isWheelOscillating(
  samples: readonly number[],
  rowHeight = WHEEL_ROW_HEIGHT,
  tolerance = 0.5,
): boolean {
  const last = samples.slice(-6)
  if (last.length < 4 || Math.max(...last) - Math.min(...last) >= rowHeight) return false
  const steps = last.slice(1).map((offset, i) => offset - (last[i] ?? 0))
  if (steps.some(step => Math.abs(step) <= tolerance)) return false
  return steps.filter((step, i) => i > 0 && Math.sign(step) !== Math.sign(steps[i - 1] ?? 0)).length >= 2
}
