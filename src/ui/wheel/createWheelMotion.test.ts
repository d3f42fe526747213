/*
 * Drives the wheel motion against a plain object for the scroll surface and a clock that the tests
 * advance by hand, so that settling, holds and retries happen at known moments. The helper also
 * plays the caller: it records a pick and hands it back through `update`, and it renders again
 * when a hold is released. The surface raises no events of its own, so a test sets an offset,
 * reports the scroll and then lets time pass.
 */
import { expect, test } from 'vitest'
import { fakeClock } from '@/shared/fakeClock.ts'
import { createWheelMotion } from './createWheelMotion.ts'

const YEARS = [1998, 1999, 2000, 2001, 2002, 2003]
const ROW = 34

/** A column on a scroll surface that moves only when told to. */
function startColumn(items = YEARS, index = 2) {
  const clock = fakeClock()
  const picks: number[] = []
  const surface = { offset: 0, canScroll: true, snapping: true, live: 0 }
  let caller = { items, index }
  const motion = createWheelMotion<number>({
    surface: {
      readOffset: () => surface.offset,
      canScroll: () => surface.canScroll,
      jumpTo: offset => {
        // A refused jump leaves the offset as it was, which is what sets off the motion's retries.
        if (surface.canScroll) surface.offset = offset
      },
      glideTo: offset => {
        surface.offset = offset
      },
      setSnapping: on => {
        surface.snapping = on
      },
      paint: to => {
        surface.live = to
      },
    },
    clock,
    rowHeight: ROW,
    onPick(picked) {
      picks.push(picked)
      render({ index: picked })
    },
    onRelease: () => render({}),
  })
  function render(change: Partial<typeof caller>) {
    caller = { ...caller, ...change }
    motion.update(caller.items, caller.index)
  }
  render({})

  return {
    clock,
    motion,
    picks,
    render,
    surface,
    scrollTo(offset: number) {
      surface.offset = offset
      motion.scroll()
    },
    // Gives undefined unless the offset is a whole number of rows, so it also checks that the
    // column rests exactly: 107 / 34 finds no item, 102 / 34 finds row 3.
    itemInBand: () => caller.items[surface.offset / ROW],
  }
}

test('a swipe lights the row under the band at once and picks it when the column rests', () => {
  const column = startColumn()
  column.motion.touchStart()
  column.scrollTo(ROW * 3 + 5)
  column.clock.advance(16)
  expect(column.surface.live).toBe(3)
  // The settle check does nothing while the finger is down, however long the column stays still.
  column.clock.advance(1000)
  column.motion.touchEnd()
  expect(column.picks).toEqual([])

  // Settling takes 110 ms and a frame. The offset of 107 is nearest to row 3 but 5 px off it, so
  // the column also glides to 102.
  column.clock.advance(200)
  expect(column.picks).toEqual([3])
  expect(column.itemInBand()).toBe(2001)
})

test('a value from outside waits until the finger has let go and the column rests', () => {
  const column = startColumn()
  column.motion.touchStart()
  column.render({ index: 5 })
  expect(column.itemInBand()).toBe(2000)
  column.motion.touchEnd()
  column.clock.advance(200)
  expect(column.itemInBand()).toBe(2003)
  expect(column.picks).toEqual([])
})

test('a resting finger keeps a value from outside waiting for four seconds at most', () => {
  const column = startColumn()
  column.motion.touchStart()
  column.render({ index: 5 })
  // The hold ends by itself at 4000 ms, so one millisecond earlier the old row must still be
  // there.
  column.clock.advance(3999)
  expect(column.itemInBand()).toBe(2000)
  column.clock.advance(1)
  expect(column.itemInBand()).toBe(2003)
  // The browser would snap back to where the finger's own movement ended.
  expect(column.surface.snapping).toBe(false)
  column.motion.touchEnd()
  column.clock.advance(200)
  expect(column.surface.snapping).toBe(true)
  expect(column.picks).toEqual([])
})

test('the same item stays under the band when rows before it come or go', () => {
  const column = startColumn()
  column.render({ items: YEARS.slice(1), index: 1 })
  expect(column.itemInBand()).toBe(2000)

  column.motion.touchStart()
  column.scrollTo(ROW * 2 + 10)
  // The frame paints row 2 of the short list, which is 2001. The next update measures its shift
  // from the painted row: 2001 moves to row 3, so 78 becomes 112.
  column.clock.advance(16)
  column.render({ items: YEARS, index: 2 })
  expect(column.surface.offset).toBe(ROW * 3 + 10)
})

test('a column without a layout picks nothing, and finds its row once it has one', () => {
  const column = startColumn()
  column.surface.canScroll = false
  column.scrollTo(0)
  column.clock.advance(200)
  expect(column.picks).toEqual([])

  column.render({ index: 4 })
  // Uses up the 16 retries of the refused jump, so that only `resize` can bring the row into
  // place.
  column.clock.advance(1000)
  column.surface.canScroll = true
  column.motion.resize()
  expect(column.itemInBand()).toBe(2002)
})

test('a tap picks its row at once, but the click after a mouse drag does not', () => {
  const column = startColumn()
  column.motion.tap(4)
  expect(column.picks).toEqual([4])

  column.motion.mouseDown(100)
  expect(column.motion.mouseMove(103)).toBe(false)
  // Pulling down by one row shows an earlier one: 136 - 34 = 102, which is row 3.
  expect(column.motion.mouseMove(100 + ROW)).toBe(true)
  column.motion.mouseUp()
  column.motion.tap(0)
  column.clock.advance(200)
  expect(column.picks).toEqual([4, 3])
})

test('a column that bounces between two rows is put to rest on the nearest one', () => {
  const column = startColumn()
  // Steps of 8, -7 and 8 px change direction twice within one row. The 95 ms between them are
  // enough for a new sample, which needs 90, and too short for settling, which needs 110.
  for (const bounce of [4, 12, 5, 13]) {
    column.scrollTo(ROW * 2 + bounce)
    column.clock.advance(95)
  }
  expect(column.itemInBand()).toBe(2000)
})

test('a tap elsewhere counts the row that the column shows or turns to, not one that passes by', () => {
  const column = startColumn()
  column.scrollTo(ROW * 3)
  column.motion.tapElsewhere()
  expect(column.picks).toEqual([3])

  column.motion.tap(5)
  // Row 4 only passes by on the way to row 5, which the tap has already reported, so nothing is
  // added.
  column.scrollTo(ROW * 4)
  column.motion.tapElsewhere()
  expect(column.picks).toEqual([3, 5])
})

test('keys turn the column by a row each, as far as its ends', () => {
  const column = startColumn()
  // The fourth step would lead to row 6, which does not exist, so it is ignored and the step back
  // starts from row 5.
  for (const rows of [1, 1, 1, 1, -1]) column.motion.turn(rows)
  expect(column.picks).toEqual([3, 4, 5, 4])
  expect(column.itemInBand()).toBe(2002)
})
