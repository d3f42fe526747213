import type { PhotoPoint } from '../data/GuanxiangReportData.ts'

export type LabelSide = 'left' | 'right'

/** Where the mark and the label of an anchor stand, in percent of the photo's width and height. */
export interface AnchorLabelPlacement {
  /** The anchor's place in its list. */
  index: number
  node: PhotoPoint
  labelSide: LabelSide
  /** Of the label's middle. */
  labelY: number
}

const LEFT_BOUND = 42
const RIGHT_BOUND = 58
const LARGEST_STEP = 4.8
const LABEL_SPAN = 92
const HIGHEST_LABEL = 3.5
const LOWEST_LABEL = 96.5

interface Spot extends PhotoPoint {
  index: number
}

/** One label for each anchor, in two columns beside what they name. */
export function layoutAnchorLabels(
  anchors: readonly { points: readonly PhotoPoint[] }[],
  { splitPairs = false } = {},
): AnchorLabelPlacement[] {
  const spots = anchors.map(({ points }, index): Spot => {
    const { x = 0, y = 0 } = points[0] ?? {}
    return { index, x: x * 100, y: y * 100 }
  })
  const columns = splitPairs && spots.length === 2 ? pairColumns(spots) : sideColumns(spots)
  return [...placements('left', columns.left), ...placements('right', columns.right)].toSorted(
    (a, b) => a.index - b.index,
  )
}

type Columns = Record<LabelSide, Spot[]>

function pairColumns(spots: Spot[]): Columns {
  const [left, right] = spots.toSorted((a, b) => a.x - b.x)
  return { left: left ? [left] : [], right: right ? [right] : [] }
}

/** What lies in the middle goes to the shorter column. */
function sideColumns(spots: Spot[]): Columns {
  const left = spots.filter(({ x }) => x < LEFT_BOUND)
  const right = spots.filter(({ x }) => x > RIGHT_BOUND)
  const middle = spots.filter(({ x }) => x >= LEFT_BOUND && x <= RIGHT_BOUND)
  for (const spot of middle.toSorted((a, b) => a.y - b.y)) {
    const shorter = left.length <= right.length ? left : right
    shorter.push(spot)
  }
  return { left, right }
}

/** An even stack around the middle of the photo, in the order of the points. */
function placements(labelSide: LabelSide, column: Spot[]): AnchorLabelPlacement[] {
  const step = Math.min(LARGEST_STEP, LABEL_SPAN / column.length)
  const start = Math.max(HIGHEST_LABEL, (100 - step * (column.length - 1)) / 2)
  return column
    .toSorted((a, b) => a.y - b.y || a.index - b.index)
    .map(({ index, x, y }, place) => ({
      index,
      node: { x, y },
      labelSide,
      labelY: Math.min(LOWEST_LABEL, start + place * step),
    }))
}
