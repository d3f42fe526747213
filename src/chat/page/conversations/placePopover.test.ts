/*
 * Checks where a popover of 212 × 98 px lands on a screen of 375 × 812 px: below, above, held in
 * at the right edge, and over its anchor.
 */
import { expect, test } from 'vitest'
import { placePopover } from './placePopover.ts'

test.each([
  {
    name: 'below an anchor that is near the top',
    anchor: { top: 100, bottom: 150, left: 10, width: 300 },
    place: { left: 54, top: 158, arrow: 'up', arrowLeft: 106 },
  },
  {
    name: 'above where there is room',
    anchor: { top: 170, bottom: 220, left: 10, width: 300 },
    place: { left: 54, top: 64, arrow: 'down', arrowLeft: 106 },
  },
  {
    name: 'inside the screen, its arrow still on the anchor',
    anchor: { top: 300, bottom: 340, left: 340, width: 30 },
    place: { left: 151, top: 194, arrow: 'down', arrowLeft: 194 },
  },
  {
    name: 'over an anchor that fills the screen',
    anchor: { top: -900, bottom: 700, left: 10, width: 300 },
    place: { left: 54, top: 357, arrow: null, arrowLeft: 106 },
  },
])('$name', ({ anchor, place }) => {
  // For the third case the centre is 355; 355 − 106 = 249 is held to 375 − 212 − 12 = 151, and the
  // arrow's 204 to 212 − 18 = 194.
  expect(placePopover(212, 98, anchor, 375, { viewportHeight: 812 })).toEqual({ ...place, width: 212 })
})
