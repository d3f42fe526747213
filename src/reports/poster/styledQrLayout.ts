import type { QrModules } from './qrModules.ts'

interface Square {
  x: number
  y: number
  size: number
}

export interface RoundedSquare extends Square {
  /** The radius of its corners. */
  rx: number
  fill: 'ink' | 'paper'
}

interface Dot {
  cx: number
  cy: number
  r: number
}

/** A QR code in the style of the house, measured in modules from the corner of its quiet zone. */
export interface StyledQrLayout {
  /** The side with the quiet zone. */
  totalUnits: number
  ink: string
  paper: string
  dots: Dot[]
  eyes: RoundedSquare[]
  /** Keeps the middle clear for the logo. */
  logoPad: RoundedSquare
  logo: Square
}

const QR_QUIET_ZONE = 2
const QR_FINDER_SIZE = 7
const QR_DOT_RADIUS = 0.46
const QR_LOGO_RATIO = 0.32
const QR_LOGO_INSET = 0.65
export const QR_INK_COLOR = '#2D2D32'
export const QR_PAPER_COLOR = '#ffffff'

export function buildStyledQrLayout(modules: QrModules): StyledQrLayout {
  const first = QR_QUIET_ZONE
  const lastFinder = first + modules.length - QR_FINDER_SIZE
  const finders = [
    { x: first, y: first, size: QR_FINDER_SIZE },
    { x: lastFinder, y: first, size: QR_FINDER_SIZE },
    { x: first, y: lastFinder, size: QR_FINDER_SIZE },
  ]
  const padSize = oddModuleCount(modules.length * QR_LOGO_RATIO)
  const padStart = first + (modules.length - padSize) / 2
  const pad = { x: padStart, y: padStart, size: padSize }

  return {
    totalUnits: modules.length + 2 * QR_QUIET_ZONE,
    ink: QR_INK_COLOR,
    paper: QR_PAPER_COLOR,
    dots: darkDots(modules).filter(dot => ![...finders, pad].some(square => isInside(square, dot))),
    eyes: finders.flatMap(finder => [
      { ...finder, rx: 2.2, fill: 'ink' },
      { ...inset(finder, 1), rx: 1.55, fill: 'paper' },
      { ...inset(finder, 2), rx: 1.1, fill: 'ink' },
    ]),
    logoPad: { ...pad, rx: 0.3 * padSize, fill: 'paper' },
    logo: inset(pad, QR_LOGO_INSET),
  }
}

/** The middle of a code is a module, so what is centred there has an odd side. */
function oddModuleCount(size: number): number {
  const count = Math.max(1, Math.round(size))
  return count % 2 === 0 ? count + 1 : count
}

const darkDots = (modules: QrModules): Dot[] =>
  modules.flatMap((row, y) =>
    row.flatMap((isDark, x) =>
      isDark ? [{ cx: QR_QUIET_ZONE + x + 0.5, cy: QR_QUIET_ZONE + y + 0.5, r: QR_DOT_RADIUS }] : [],
    ),
  )

const isInside = ({ x, y, size }: Square, { cx, cy }: Dot) =>
  cx > x && cx < x + size && cy > y && cy < y + size

const inset = ({ x, y, size }: Square, by: number): Square => ({ x: x + by, y: y + by, size: size - 2 * by })
