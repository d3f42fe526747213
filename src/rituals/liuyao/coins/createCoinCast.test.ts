/*
 * Drives createCoinCast through whole tosses on a fake clock and checks its state and what the
 * handlers are told. startCast builds an opened cast with mocked handlers; its toss picks the
 * moment, and with it the faces, and stops at the landing. The delays are written out as numbers,
 * so a changed duration in the cast has to be changed here too. The last test feeds swipeTracker
 * alone.
 */
import { expect, test, vi } from 'vitest'
import {
  INITIAL_INVALID_STATE,
  type InvalidState,
  type TossedLine,
} from '@/chat/engine/ritual/ritualCollected.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import { swipeTracker } from './coinCast.ts'
import { createCoinCast } from './createCoinCast.ts'

/** The last two bits of the moment decide what the coins show. */
const [TWO_YANG, UNEQUAL, TWO_YIN] = [0, 1, 3]

function startCast(start: { lines?: TossedLine[]; streak?: InvalidState } = {}) {
  // A whole second is divisible by four, so the clock starts with both deciding bits at zero.
  const clock = fakeClock(Date.parse('2026-03-01T10:00:00+08:00'))
  const handlers = {
    onProgress: vi.fn(async (_lines: readonly TossedLine[], _streak: InvalidState) => {}),
    onComplete: vi.fn(async (_lines: readonly TossedLine[]) => true),
    onInvalidAbort: vi.fn(),
  }
  const { lines = [], streak = INITIAL_INVALID_STATE } = start
  const cast = createCoinCast(clock, { lines, streak }, handlers)
  // Opening matters for a whole hexagram, which it sends; the returned function stops the timers.
  const close = cast.open()
  const state = () => cast.useCast.getState()
  /** Shakes once at such a moment, lifts the finger and waits until the coins lie still. */
  function toss(moment: number) {
    // Moves forward by 0 to 3 ms until the time modulo 4 equals the moment. With a remainder of 3
    // and UNEQUAL wanted, (4 + 1 - 3) % 4 = 2 ms, and the new remainder is 1.
    clock.advance((4 + moment - (clock.now() % 4)) % 4)
    cast.stroke()
    cast.letGo()
    // 2260 ms is the earliest pour (760 + 1500) and 880 ms the fall. The phase is then 'land':
    // another toss needs 950 ms more.
    clock.advance(2260 + 880)
  }
  return { clock, cast, handlers, state, toss, close }
}

test.each([
  { name: 'two yang faces make a yang line', moment: TWO_YANG, lines: [1] },
  { name: 'two yin faces make a yin line', moment: TWO_YIN, lines: [0] },
  { name: 'unequal faces make none', moment: UNEQUAL, lines: [] },
])('$name, and the server hears of it', ({ moment, lines }) => {
  const { state, toss, handlers } = startCast()
  toss(moment)
  expect(state().lines).toEqual(lines)
  const invalid = lines.length === 0 ? 1 : 0
  // Comparing the full list of calls also proves that one landing reports once.
  expect(handlers.onProgress.mock.calls).toEqual([[lines, { invalid, stage: 'none' }]])
})

test('the coins fall when the hand has let go, but neither too early nor too late', () => {
  const { clock, cast, state } = startCast()
  cast.stroke()
  cast.letGo()
  clock.advance(2259)
  expect(state().phase).toBe('shaking')
  clock.advance(1)
  expect(state().phase).toBe('pour')
  // What moves now is too late for these coins.
  cast.stroke()
  cast.letGo()
  // The late stroke neither delays this landing nor starts another toss: fall and settling take
  // their usual time.
  clock.advance(880 + 950)
  expect(state().phase).toBe('idle')

  cast.stroke()
  // Seventeen shakes, 500 ms apart, keep the hand going up to 8500 ms. The latest pour is at 760 +
  // 8000 = 8760 ms, which the 260 ms below reach.
  for (let waited = 0; waited < 8500; waited += 500) {
    clock.advance(500)
    cast.shake()
  }
  expect(state().phase).toBe('shaking')
  clock.advance(260)
  expect(state().phase).toBe('pour')
})

test('the shell moves with the phone, and as long as a finger has swung it', () => {
  const { clock, cast, state } = startCast()
  cast.jolt()
  clock.advance(399)
  expect(state().isMoving).toBe(true)
  clock.advance(1)
  expect(state().isMoving).toBe(false)
  cast.swing()
  // A jolt during a swing is ignored. If it started its 400 ms timer, the shell would stop under
  // the finger.
  cast.jolt()
  clock.advance(5000)
  expect(state().isMoving).toBe(true)
})

test('after six tosses in a row without a line the user comes to rest, after nine the cast is over', async () => {
  const { clock, cast, state, toss, handlers } = startCast()
  const tossInVain = (times: number) => {
    for (let i = 0; i < times; i++) {
      toss(UNEQUAL)
      // Back to 'idle'; in 'land' the next stroke would not start a toss.
      clock.advance(950)
    }
  }
  tossInVain(6)
  expect(state().streak).toEqual({ invalid: 6, stage: 'calm' })
  // The calm stage blocks the stroke until goOn clears it.
  cast.stroke()
  expect(state().phase).toBe('idle')
  cast.goOn()
  // The count stays at 6. Calm is asked for at exactly six, so tosses seven and eight pass without
  // a notice.
  expect(handlers.onProgress).toHaveBeenLastCalledWith([], { invalid: 6, stage: 'none' })

  tossInVain(2)
  let endReport = () => {}
  // Holds the ninth report open, to show that end waits for it.
  handlers.onProgress.mockReturnValueOnce(
    new Promise(resolve => {
      endReport = resolve
    }),
  )
  tossInVain(1)
  expect(state().streak).toEqual({ invalid: 9, stage: 'ended' })
  const ended = cast.end()
  // Gives end a chance to run on; it must still be waiting.
  await Promise.resolve()
  expect(handlers.onInvalidAbort).not.toHaveBeenCalled()
  endReport()
  await ended
  expect(handlers.onInvalidAbort).toHaveBeenCalledOnce()
})

test('the sixth line completes the hexagram; when that got lost, it is thrown again', async () => {
  const { clock, state, toss, handlers } = startCast({ lines: [1, 0, 1, 1, 0] })
  handlers.onComplete.mockResolvedValueOnce(false)
  toss(TWO_YANG)
  // The landing is followed by 1400 ms of looking and 430 ms of fading, so this stops one
  // millisecond short.
  clock.advance(1400 + 429)
  expect(handlers.onComplete).not.toHaveBeenCalled()
  clock.advance(1)
  expect(handlers.onComplete).toHaveBeenCalledWith([1, 0, 1, 1, 0, 1])
  // The cast awaits the answer, which the fake clock can't hurry, so the state is polled until the
  // sixth line is gone again.
  await vi.waitFor(() =>
    expect(state()).toMatchObject({ phase: 'idle', lines: [1, 0, 1, 1, 0], isLeaving: false }),
  )
  toss(TWO_YIN)
  clock.advance(1400 + 430)
  expect(handlers.onComplete).toHaveBeenLastCalledWith([1, 0, 1, 1, 0, 0])
})

test('whoever comes back to a whole hexagram keeps it, and can send it again', async () => {
  const lines: TossedLine[] = [1, 1, 1, 0, 0, 0]
  const { clock, cast, state, handlers } = startCast({ lines })
  handlers.onComplete.mockResolvedValueOnce(false)
  // open plans the sending with a delay of 0, so it runs once the clock is advanced, even by
  // nothing.
  clock.advance(0)
  await vi.waitFor(() => expect(state().isUnsent).toBe(true))
  cast.stroke()
  expect(state()).toMatchObject({ phase: 'idle', lines })
  cast.tap()
  // The first tap clears isUnsent before it awaits the answer, so the second does nothing. With
  // the sending from open that makes two calls.
  cast.tap()
  await vi.waitFor(() => expect(handlers.onComplete).toHaveBeenCalledTimes(2))
  expect(state().isUnsent).toBe(false)
})

test('who leaves in the middle of a toss has thrown nothing', () => {
  const { clock, cast, handlers, close } = startCast()
  cast.stroke()
  cast.letGo()
  // Between the pour at 2260 ms and the landing at 3140 ms.
  clock.advance(2500)
  close()
  clock.advance(60_000)
  expect(handlers.onProgress).not.toHaveBeenCalled()
})

// A stroke needs a turn after at least 18 px. The trembling finger turns after 12 px, and its 2 px
// step is below the 3 px that count as movement. The last one turns at 20 and at 0, after 20 px
// each time; its way to 30 has no turn yet.
test.each([
  { name: 'a finger that never turns round', way: [10, 40, 90, 200], strokes: 0 },
  { name: 'a trembling finger', way: [12, 0, 12, 0, 2, 0], strokes: 0 },
  { name: 'one that goes to and fro', way: [20, 0, 30], strokes: 2 },
])('$name shakes $strokes times', ({ way, strokes }) => {
  const swipe = swipeTracker(0)
  // The tracker remembers the previous position, so the points have to go through it in order.
  expect(way.map(swipe).filter(motion => motion === 'stroke')).toHaveLength(strokes)
})
