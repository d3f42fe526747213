import { type ColorToken, colorTokens } from './colorTokens.ts'
import { type ExtraToken, extraTokens } from './extraTokens.ts'

/** A concrete colour for canvas and SVG drawing; literal colours pass through. */
export function tokenColor(name: ColorToken | ExtraToken | (string & {}) = 'ink'): string {
  if (Object.hasOwn(colorTokens, name)) return colorTokens[name as ColorToken].hex
  if (Object.hasOwn(extraTokens, name)) return extraTokens[name as ExtraToken]
  return name
}
