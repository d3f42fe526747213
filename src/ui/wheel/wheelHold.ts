/** Keeps outside values away from a column while a finger is on it. */
export interface WheelHold {
  active: number
  /** An outside value arrived meanwhile. */
  pendingReconcile: boolean
}

export const RELEASED_WHEEL_HOLD: Readonly<WheelHold> = { active: 0, pendingReconcile: false }

const MAX_WHEEL_HOLD_DEPTH = 5

/**
 * The limit is at least 1, so a hold always takes effect. With a limit of 1, a second press leaves
 * `active` at 1 and one release is enough.
 */
export function acquireWheelHold(hold: WheelHold, max = MAX_WHEEL_HOLD_DEPTH): WheelHold {
  return { ...hold, active: Math.min(hold.active + 1, Math.max(1, max)) }
}

/**
 * The last release also drops `pendingReconcile`, so keep the earlier hold for
 * `needsReconcileAfterRelease`.
 */
export function releaseWheelHold(hold: WheelHold): WheelHold {
  return hold.active <= 1 ? RELEASED_WHEEL_HOLD : { ...hold, active: hold.active - 1 }
}

export function isWheelHeld(hold: WheelHold): boolean {
  return hold.active > 0
}

/**
 * Notes only that a value came, not which: the caller has to supply it again after the release.
 */
export function deferExternalIndex(hold: WheelHold): { hold: boolean; next: WheelHold } {
  return isWheelHeld(hold)
    ? { hold: true, next: { ...hold, pendingReconcile: true } }
    : { hold: false, next: hold }
}

export function needsReconcileAfterRelease(before: WheelHold, after: WheelHold): boolean {
  return before.pendingReconcile && !isWheelHeld(after)
}
