/*
 * Loads the app's TypeScript logo through Vite and resizes it by swapping its size attributes,
 * which must read exactly 200 by 200 to be found.
 */
import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'

const logo = fileURLToPath(new URL('../../../src/ui/brand/brandLogoSvg.ts', import.meta.url))
const { module } = await runnerImport(logo, { configFile: false })

/** The emblem as the app itself draws it. */
export const brandMark = size => ({
  width: size,
  height: size,
  density: 1,
  svg: module.BRAND_LOGO_SVG.replace('width="200" height="200"', `width="${size}" height="${size}"`),
})
