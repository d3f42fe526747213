/*
 * Writes a QR layout as SVG text. Coordinates stay in layout units, and the `viewBox` scales them
 * to the wanted pixel size.
 */
import type { RoundedSquare, StyledQrLayout } from '@/reports/poster/styledQrLayout.ts'

interface StyledQrOptions {
  sizePx: number
  /** Drawn in the middle; its own box is 200 wide and high. */
  logoSvg?: string
}

/** The same picture as `drawStyledQr` makes, sharp at every size. */
export function styledQrSvg(layout: StyledQrLayout, { sizePx, logoSvg }: StyledQrOptions): string {
  const { totalUnits, ink, paper, dots, eyes, logoPad, logo } = layout
  // `fill` names a colour field of the layout rather than a colour.
  const rect = ({ x, y, size, rx, fill }: RoundedSquare) =>
    `<rect ${attributes({ x, y, width: size, height: size, rx })} fill="${layout[fill]}"/>`
  // SVG paints in this order, so the pad covers the dots beneath it and the logo lies on top. A
  // missing logo is undefined, which `join` turns into nothing.
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${sizePx}" height="${sizePx}" viewBox="0 0 ${totalUnits} ${totalUnits}">`,
    `<rect width="${totalUnits}" height="${totalUnits}" fill="${paper}"/>`,
    `<g fill="${ink}">${dots.map(dot => `<circle ${attributes({ ...dot })}/>`).join('')}</g>`,
    ...eyes.map(rect),
    rect(logoPad),
    logoSvg?.replace(
      /^<svg[^>]*>/,
      `<svg ${attributes({ x: logo.x, y: logo.y, width: logo.size, height: logo.size })} viewBox="0 0 200 200">`,
    ),
    '</svg>',
  ].join('')
}

/**
 * Rounds to three decimals and drops trailing zeros: 1.50004 becomes 1.5.
 */
const attributes = (values: Record<string, number>) =>
  Object.entries(values)
    .map(([name, value]) => `${name}="${Number(value.toFixed(3))}"`)
    .join(' ')
