/*
 * Pins down how `layoutAnchorLabels` spreads anchors over a left and a right column and how it
 * stacks each column. Photo points go in as fractions from 0 to 1, and each label comes out as one
 * string of side and height in percent. Results stand in the order of the anchors given, not from
 * top to bottom.
 */
import { expect, test } from 'vitest'
import { layoutAnchorLabels } from './layoutAnchorLabels.ts'

/**
 * Each anchor gets a single point, as the layout reads only the first one.
 */
const at = (...places: [x: number, y: number][]) => places.map(([x, y]) => ({ points: [{ x, y }] }))
const labels = (...input: Parameters<typeof layoutAnchorLabels>) =>
  layoutAnchorLabels(...input).map(({ labelSide, labelY }) => `${labelSide} ${labelY.toFixed(2)}`)

// Columns are centred on 50 with steps of 4.8: two labels start at (100 - 4.8) / 2 = 47.60, three
// at (100 - 9.6) / 2 = 45.20. In the last case two points share a height, so the earlier anchor
// stands higher.
test.each([
  { name: 'nothing', anchors: [], placed: [] },
  { name: 'a single point in the middle', anchors: at([0.5, 0.3]), placed: ['left 50.00'] },
  {
    name: 'a point between two others, which joins the left',
    anchors: at([0.3, 0.4], [0.5, 0.5], [0.7, 0.6]),
    placed: ['left 47.60', 'left 52.40', 'right 50.00'],
  },
  {
    name: 'points of one side, from top to bottom',
    anchors: at([0.1, 0.9], [0.2, 0.1], [0.3, 0.1]),
    placed: ['left 54.80', 'left 45.20', 'left 50.00'],
  },
])('$name', ({ anchors, placed }) => {
  expect(labels(anchors)).toEqual(placed)
})

test('two areas of a palm have one label on each side, wherever they lie', () => {
  const pair = at([0.9, 0.2], [0.8, 0.7])
  // The point at 0.8 lies further left than the one at 0.9, so the second anchor gets the left
  // label although both are on the right half. A third anchor turns the pair rule off, and without
  // `splitPairs` both labels share the right column.
  expect(labels(pair, { splitPairs: true })).toEqual(['right 50.00', 'left 50.00'])
  expect(labels([...pair, ...at([0.7, 0.9])], { splitPairs: true })).toHaveLength(3)
  expect(labels(pair)).toEqual(['right 47.60', 'right 52.40'])
})

test('a crowded column closes up and stays on the photo', () => {
  const crowd = labels(at(...Array.from({ length: 25 }, (_, index): [number, number] => [0.1, index / 25])))
  // 25 labels don't fit at 4.8 each, so the step shrinks to 92 / 25 = 3.68. The stack starts at
  // (100 - 24 * 3.68) / 2 = 5.84 and ends at 5.84 + 88.32 = 94.16.
  expect([crowd[0], crowd[1], crowd.at(-1)]).toEqual(['left 5.84', 'left 9.52', 'left 94.16'])
})
