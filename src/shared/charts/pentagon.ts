const AXIS_STEP = (2 * Math.PI) / 5

export interface Pentagon {
  x: number
  y: number
  /** From the centre to level 5. */
  radius: number
}

/** How far a value reaches on its axis: whole stars from 0 to 5. */
export function clampStars(value: unknown): number {
  return Number.isFinite(value) ? Math.min(5, Math.max(0, Math.round(Number(value)))) : 0
}

/** Axis 0 points straight up, the others follow clockwise. */
export const pentagonAngle = (axis: number) => axis * AXIS_STEP - Math.PI / 2

/** A point on an axis, `extra` units beyond its level. */
export function pentagonPoint(
  { x, y, radius }: Pentagon,
  axis: number,
  level: number,
  extra = 0,
): [x: number, y: number] {
  const angle = pentagonAngle(axis)
  const distance = (radius * level) / 5 + extra
  return [x + distance * Math.cos(angle), y + distance * Math.sin(angle)]
}
