import type { Clock } from '@/shared/clock.ts'
import {
  isOffRowPosition,
  isWheelOscillating,
  offsetsNearlyEqual,
  selectedItemShift,
  wheelIndexAt,
  wheelOffsetOf,
} from './wheelGeometry.ts'
import {
  acquireWheelHold,
  deferExternalIndex,
  isWheelHeld,
  needsReconcileAfterRelease,
  RELEASED_WHEEL_HOLD,
  releaseWheelHold,
  type WheelHold,
} from './wheelHold.ts'

const WHEEL_SETTLE_MS = 110
const WHEEL_HOLD_TIMEOUT_MS = 4000
const WHEEL_SAMPLE_SPACING_MS = 90
const SAMPLES_KEPT = 6
const JUMP_RETRIES = 16
const CLICK_MOVEMENT = 3

/** The scrolling element, as the motion needs it. */
export interface WheelSurface {
  readOffset(): number
  canScroll(): boolean
  jumpTo(offset: number): void
  glideTo(offset: number): void
  setSnapping(on: boolean): void
  /** Moves the look of the live row; without `from`, every row gets its look anew. */
  paint(to: number, from?: number): void
}

interface WheelMotionOptions {
  surface: WheelSurface
  clock: Clock
  rowHeight: number
  onPick(index: number): void
  /** A value that had to wait for the finger can be applied now. */
  onRelease(): void
}

/**
 * The movement of one wheel column: it follows the finger, comes to rest on a row, reports that row once, and
 * keeps values from outside waiting while it is held.
 */
export function createWheelMotion<T>({ surface, clock, rowHeight, onPick, onRelease }: WheelMotionOptions) {
  let items: readonly T[] = []
  /** The row that this column and its caller agree on. */
  let accepted = 0
  let painted = 0
  let offset = 0
  let touching = false
  let hold: WheelHold = RELEASED_WHEEL_HOLD
  let samples: number[] = []
  let sampledAt = 0
  /** The row that a smooth movement of our own is on its way to. */
  let glideTarget: number | null = null
  let drag: { pointerY: number; offset: number; moved: boolean } | null = null
  let swallowsClick = false

  const pending = { settle: noop, hold: noop, jump: noop, paint: noop, snap: noop }
  let isJumping = false

  const rowAt = (position: number) => wheelIndexAt(position, items.length, rowHeight)
  const offsetOf = (index: number) => wheelOffsetOf(index, rowHeight)

  function paint(index: number) {
    pending.paint()
    if (index !== painted) surface.paint(index, painted)
    painted = index
  }

  function report(index: number) {
    if (index === accepted) return
    accepted = index
    onPick(index)
  }

  function release() {
    const before = hold
    hold = releaseWheelHold(hold)
    if (!isWheelHeld(hold)) pending.hold()
    if (needsReconcileAfterRelease(before, hold)) onRelease()
  }

  function glide(index: number) {
    glideTarget = index
    surface.glideTo(offsetOf(index))
  }

  function moveTo(target: number) {
    // The browser would snap to where the finger's own movement was heading.
    if (touching) surface.setSnapping(false)
    offset = target
    surface.jumpTo(target)
  }

  /** A list that is not laid out yet can't scroll: try again on the next frames. */
  function jump(index: number, retries = JUMP_RETRIES) {
    pending.jump()
    glideTarget = null
    moveTo(offsetOf(index))
    isJumping = !offsetsNearlyEqual(surface.readOffset(), offset) && retries > 0
    if (isJumping) pending.jump = clock.frame(() => jump(index, retries - 1))
  }

  function stopJump() {
    pending.jump()
    isJumping = false
  }

  /** The frame lets the browser hand over the newest offset, even after a busy moment of ours. */
  function scheduleSettle() {
    pending.settle()
    pending.settle = clock.after(WHEEL_SETTLE_MS, () => {
      pending.settle = clock.frame(checkSettle)
    })
  }

  function checkSettle() {
    if (touching) return
    const now = surface.readOffset()
    if (offsetsNearlyEqual(now, offset)) return settle()
    offset = now
    if (!stopOscillation()) scheduleSettle()
  }

  function settle() {
    pending.settle()
    const rest = surface.readOffset()
    const index = rowAt(rest)
    // A column without a layout reads as row 0: nobody picked that.
    const isCollapsed = index === 0 && accepted > 0 && !surface.canScroll()
    if (!isJumping && !isCollapsed) {
      glideTarget = null
      if (isOffRowPosition(rest, index, 1, rowHeight)) glide(index)
      else snapAgain()
      samples = []
      paint(index)
      report(index)
    }
    release()
  }

  function snapAgain() {
    pending.snap()
    pending.snap = clock.frame(() => surface.setSnapping(true))
  }

  /** Some browsers bounce between two rows for ever when snapping and momentum disagree. */
  function stopOscillation(): boolean {
    if (touching || isWheelHeld(hold) || clock.now() - sampledAt < WHEEL_SAMPLE_SPACING_MS) return false
    sampledAt = clock.now()
    samples = [...samples, offset].slice(-SAMPLES_KEPT)
    if (!isWheelOscillating(samples, rowHeight)) return false
    surface.setSnapping(false)
    surface.jumpTo(offsetOf(rowAt(offset)))
    settle()
    return true
  }

  function beginGesture() {
    touching = true
    swallowsClick = false
    glideTarget = null
    stopJump()
    pending.snap()
    samples = []
    hold = acquireWheelHold(hold, 1)
    pending.hold()
    pending.hold = clock.after(WHEEL_HOLD_TIMEOUT_MS, release)
  }

  function endGesture() {
    touching = false
    scheduleSettle()
  }

  function choose(index: number) {
    stopJump()
    paint(index)
    report(index)
    glide(index)
  }

  return {
    /** The caller's items and selected row. */
    update(newItems: readonly T[], index: number) {
      const shift = selectedItemShift(items, newItems, painted)
      accepted = newItems.indexOf(items[accepted] as T)
      painted += shift
      items = newItems
      if (shift !== 0) {
        moveTo(Math.max(0, offset + shift * rowHeight))
        if (glideTarget !== null) glide(glideTarget + shift)
      }
      if (index !== accepted) {
        const decision = deferExternalIndex(hold)
        hold = decision.next
        if (!decision.hold) {
          accepted = index
          painted = index
          jump(index)
        }
      }
      surface.paint(painted)
    },

    /** The column got a size, perhaps its first one: the browser forgets the offset of hidden columns. */
    resize() {
      if (!isWheelHeld(hold) && surface.canScroll()) jump(accepted)
    },

    scroll() {
      offset = surface.readOffset()
      if (glideTarget === null && !isJumping) {
        pending.paint()
        pending.paint = clock.frame(() => paint(rowAt(surface.readOffset())))
      }
      if (!stopOscillation()) scheduleSettle()
    },

    scrollEnd() {
      if (!touching) settle()
    },

    /** Whoever taps a button while the column still turns means the row that they see it turn to. */
    tapElsewhere() {
      if (touching) return
      if (glideTarget === null) settle()
      else report(glideTarget)
    },

    touchStart: beginGesture,
    touchEnd: endGesture,

    tap(index: number) {
      if (swallowsClick) {
        swallowsClick = false
        return
      }
      choose(index)
    },

    turn(rows: number) {
      const index = painted + rows
      if (index in items) choose(index)
    },

    mouseDown(pointerY: number) {
      beginGesture()
      drag = { pointerY, offset: surface.readOffset(), moved: false }
    },

    /** True once the pointer drags the column, rather than clicking a row. */
    mouseMove(pointerY: number): boolean {
      if (!drag) return false
      const movement = pointerY - drag.pointerY
      if (!drag.moved && Math.abs(movement) <= CLICK_MOVEMENT) return false
      drag.moved = true
      moveTo(drag.offset - movement)
      return true
    },

    mouseUp() {
      if (!drag) return
      swallowsClick = drag.moved
      // Snapping returns once the column rests, so that it glides into its row instead of jumping there.
      if (drag.moved) glide(rowAt(surface.readOffset()))
      drag = null
      endGesture()
    },

    dispose() {
      for (const cancel of Object.values(pending)) cancel()
    },
  }
}

function noop() {}
