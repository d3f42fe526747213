import { hexToRgb } from '@/ui/tokens/hexToRgb.ts'
import { CHAMPAGNE_COLOR_PAIRS } from './champagneColors.ts'
import { rgbTextToHex } from './colorText.ts'

const RGB_TEXT = /^rgba?\((\d+),(\d+),(\d+)(?:,([\d.]+))?\)$/

const champagneColors = new Map(
  CHAMPAGNE_COLOR_PAIRS.map(([base, champagne]) => [normalizeColorKey(base), champagne]),
)

/** The app's colour for one of the warm palette; any other colour comes back as it was given. */
export function remapThemeColor(color: string): string {
  const champagne = champagneColors.get(normalizeColorKey(color))
  if (champagne === undefined) return color
  return color.startsWith('#') ? rgbTextToHex(champagne) : champagne
}

/** One key for every way in which the same red, green, blue and alpha can be written. */
export function normalizeColorKey(color: string): string {
  const text = color.toLowerCase().replace(/\s+/g, '')
  if (/^#[\da-f]{6}$/.test(text)) return `rgb:${hexToRgb(text).join()}`
  const [, red, green, blue, alpha] = RGB_TEXT.exec(text) ?? []
  if (red === undefined) return text
  const channels = [red, green, blue].join()
  return alpha === undefined ? `rgb:${channels}` : `rgba:${channels},${Number(alpha)}`
}
