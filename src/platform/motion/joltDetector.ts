interface JoltLimits {
  /** In m/s²; a change of just that much is none. */
  threshold: number
  /** The shortest time between two jolts. */
  restMs: number
}

/** Tells from one reading to the next whether the phone was jolted. The first reading only gives the measure. */
export function joltDetector({ threshold, restMs }: JoltLimits) {
  let lastMagnitude: number | null = null
  let lastJoltAtMs = Number.NEGATIVE_INFINITY

  return (magnitude: number, atMs: number): boolean => {
    const change = Math.abs(magnitude - (lastMagnitude ?? magnitude))
    lastMagnitude = magnitude
    if (change <= threshold || atMs - lastJoltAtMs < restMs) return false
    lastJoltAtMs = atMs
    return true
  }
}
