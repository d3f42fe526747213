import { hexToRgb } from '@/ui/tokens/hexToRgb.ts'

/** What a report's theme makes of a colour it draws with. */
export type ColorRemap = (color: string) => string
export const identityColorRemap: ColorRemap = color => color

const RGB = /^rgb\((\d+),\s*(\d+),\s*(\d+)\)$/

/** "#383229" for "rgb(56, 50, 41)"; any other text stays as it is. */
export function rgbTextToHex(color: string): string {
  const channels = RGB.exec(color.trim())?.slice(1)
  return channels
    ? `#${channels.map(channel => Number(channel).toString(16).padStart(2, '0')).join('')}`
    : color
}

/** A translucent tint of a six-digit colour; other colours stay as they are. */
export function hexToRgba(color: string, alpha: number): string {
  const digits = /^#?([0-9a-f]{6})$/i.exec(color)?.[1]
  return digits ? `rgba(${[...hexToRgb(`#${digits}`), alpha].join(', ')})` : color
}
