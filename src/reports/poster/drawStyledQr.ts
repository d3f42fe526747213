import type { RoundedSquare, StyledQrLayout } from './styledQrLayout.ts'

interface QrPlacement {
  ox: number
  oy: number
  /** The side with the quiet zone, in pixels. */
  codePx: number
  logo?: CanvasImageSource
}

/** Draws on a ground that is already the colour of paper. */
export function drawStyledQr(
  context: CanvasRenderingContext2D,
  layout: StyledQrLayout,
  { ox, oy, codePx, logo }: QrPlacement,
) {
  const modulePx = codePx / layout.totalUnits
  context.save()
  context.translate(ox, oy)
  context.scale(modulePx, modulePx)

  // One path for all dots: filling hundreds one by one takes a phone noticeably long.
  context.beginPath()
  for (const { cx, cy, r } of layout.dots) {
    context.moveTo(cx + r, cy)
    context.arc(cx, cy, r, 0, 2 * Math.PI)
  }
  context.fillStyle = layout.ink
  context.fill()

  for (const square of [...layout.eyes, layout.logoPad]) {
    roundedSquarePath(context, square)
    context.fillStyle = layout[square.fill]
    context.fill()
  }
  if (logo) {
    const { x, y, size } = layout.logo
    context.drawImage(logo, x, y, size, size)
  }
  context.restore()
}

function roundedSquarePath(context: CanvasRenderingContext2D, { x, y, size, rx }: RoundedSquare) {
  const [right, bottom] = [x + size, y + size]
  context.beginPath()
  context.moveTo(x + rx, y)
  context.arcTo(right, y, right, bottom, rx)
  context.arcTo(right, bottom, x, bottom, rx)
  context.arcTo(x, bottom, x, y, rx)
  context.arcTo(x, y, right, y, rx)
  context.closePath()
}
