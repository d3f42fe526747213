/*
 * Paints a poster onto a canvas of POSTER_SIZE in layers: the template first, then the name and
 * the age, then the QR code on a ground of its own. The order matters, as each layer covers the
 * one before. Positions are fixed pixels of the template.
 */
import { drawStyledQr } from './drawStyledQr.ts'
import {
  POSTER_AGE_LABEL,
  POSTER_NAME_LABEL,
  type PosterLabelBox,
  type PosterLabels,
} from './posterLabels.ts'
import type { QrModules } from './qrModules.ts'
import { buildStyledQrLayout, QR_PAPER_COLOR } from './styledQrLayout.ts'

export const POSTER_SIZE = { width: 1024, height: 1536 }
const POSTER_QR_BOX = { x: 769, y: 1256, width: 164, height: 188 }
const POSTER_QR_SIZE = 164
const POSTER_QR_PAD = 2

const POSTER_SERIF_STACK = '"Source Han Serif SC", "Noto Serif SC", "Songti SC", STSong, serif'

/** Without a code its place stays as the template has it. */
export function drawPoster(
  context: CanvasRenderingContext2D,
  labels: PosterLabels,
  template: CanvasImageSource,
  qr: QrModules | null = null,
  logo?: CanvasImageSource,
) {
  context.drawImage(template, 0, 0, POSTER_SIZE.width, POSTER_SIZE.height)
  drawPosterLabel(context, labels.name, POSTER_NAME_LABEL)
  drawPosterLabel(context, labels.age, POSTER_AGE_LABEL)
  if (!qr) return

  const { x, y, width, height } = POSTER_QR_BOX
  const fromCentre = (size: number) => ({ ox: x + (width - size) / 2, oy: y + (height - size) / 2 })
  // The square is 188 + 2 * 2 = 192 wide and starts at 755, 1254; the code of 164 starts at 769,
  // 1268. It must be filled first, because drawStyledQr paints no background of its own.
  const groundSize = height + 2 * POSTER_QR_PAD
  const ground = fromCentre(groundSize)
  context.fillStyle = QR_PAPER_COLOR
  context.fillRect(ground.ox, ground.oy, groundSize, groundSize)
  drawStyledQr(context, buildStyledQrLayout(qr), {
    ...fromCentre(POSTER_QR_SIZE),
    codePx: POSTER_QR_SIZE,
    logo,
  })
}

function drawPosterLabel(
  context: CanvasRenderingContext2D,
  text: string | null,
  { cx, baselineY, fontSize, color }: PosterLabelBox,
) {
  // A null age leaves its place on the template untouched.
  if (!text) return
  context.font = `600 ${fontSize}px ${POSTER_SERIF_STACK}`
  context.fillStyle = color
  context.textAlign = 'center'
  context.textBaseline = 'alphabetic'
  context.fillText(text, cx, baselineY)
}
