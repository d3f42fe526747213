/**
 * Reads the six digits as one number and shifts out its bytes: '#c26a2b' gives 194, 106 and 43.
 */
export function hexToRgb(hex: string): [red: number, green: number, blue: number] {
  const value = Number.parseInt(hex.slice(1), 16)
  return [value >> 16, (value >> 8) & 0xff, value & 0xff]
}
