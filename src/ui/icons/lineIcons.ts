import type { IconName } from './iconName.ts'
import { iconRegistry, type LineIconName } from './iconRegistry.ts'
import { COLOR_SLOT } from './ownShapes.ts'
import { svgDataUri } from './svgDataUri.ts'

export function lineIconPaths(name: IconName): string {
  if (!Object.hasOwn(iconRegistry, name)) {
    throw new Error(`icon has no svg path: ${name}（位图型走 <Icon>/art-icon-src，非线性 svg）`)
  }
  return iconRegistry[name as LineIconName]
}

export function lineIconSvg(name: IconName, color = 'currentColor', strokeWidth = 1.7, size = 24): string {
  const shapes = lineIconPaths(name).replaceAll(COLOR_SLOT, color)
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" width="${size}" height="${size}" fill="none" stroke="${color}" stroke-width="${strokeWidth}" stroke-linecap="round" stroke-linejoin="round">${shapes}</svg>`
}

export const lineIconDataUri = (name: IconName, color = '#2f2924', strokeWidth = 1.7, size = 24) =>
  svgDataUri(lineIconSvg(name, color, strokeWidth, size))
