export const DRAG_COMMIT_THRESHOLD_PX = 8
export const SHEET_DISMISS_DISTANCE_PX = 96
/** In px per ms. */
export const SHEET_DISMISS_VELOCITY = 0.65
export const SHEET_SETTLE_MS = 180

/** A flick shorter than this is a slip of the finger. */
const FLICK_MIN_DISTANCE_PX = 32
const MIN_EXIT_OFFSET_PX = 4 * SHEET_DISMISS_DISTANCE_PX

export interface SheetDrag {
  /** The finger holds the sheet. */
  active: boolean
  /** The sheet glides to its rest or out of sight. */
  settling: boolean
  y: number
}

export const IDLE_SHEET_DRAG: SheetDrag = { active: false, settling: false, y: 0 }

export const dragDistance = (startY: number, currentY: number) => Math.max(0, currentY - startY)

export const shouldDismissSheet = (distance: number, velocity = 0) =>
  distance >= SHEET_DISMISS_DISTANCE_PX ||
  (distance > FLICK_MIN_DISTANCE_PX && velocity >= SHEET_DISMISS_VELOCITY)

/** How far down a sheet has to go to be out of sight. */
export const sheetExitOffset = (height?: number) => Math.max(height ?? 0, MIN_EXIT_OFFSET_PX)
