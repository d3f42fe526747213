/** A hexagram from the bottom up, 1 for a whole line. */
export const isSixLines = (value: unknown): value is (0 | 1)[] =>
  Array.isArray(value) && value.length === 6 && value.every(line => line === 0 || line === 1)
