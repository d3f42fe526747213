/*
 * Turns an icon name into shapes, a full SVG or a data address, each function building on the one
 * before.
 */
import { drawLineIcon } from './drawLineIcon.ts'
import type { IconName } from './iconName.ts'
import { iconRegistry, type LineIconName } from './iconRegistry.ts'
import { svgDataUri } from './svgDataUri.ts'

export function lineIconPaths(name: IconName): string {
  // Art icons fail here too, as they have no entry of their own.
  if (!Object.hasOwn(iconRegistry, name)) {
    throw new Error(`icon has no svg path: ${name}（位图型走 <Icon>/art-icon-src，非线性 svg）`)
  }
  return iconRegistry[name as LineIconName]
}

export const lineIconSvg = (name: IconName, color = 'currentColor', strokeWidth = 1.7, size = 24) =>
  drawLineIcon(lineIconPaths(name), color, strokeWidth, size)

/**
 * An SVG used as an image cannot inherit the page's text colour, so the default is a fixed colour
 * instead of currentColor.
 */
export const lineIconDataUri = (name: IconName, color = '#2f2924', strokeWidth = 1.7, size = 24) =>
  svgDataUri(lineIconSvg(name, color, strokeWidth, size))
