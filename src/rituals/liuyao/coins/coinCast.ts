import {
  INITIAL_INVALID_STATE,
  type InvalidState,
  type TossedLine,
} from '@/chat/engine/ritual/ritualCollected.ts'

/** 0 is the yang face, 1 the yin face. */
export type CoinFaces = readonly [number, number]

export const HEXAGRAM_LINES = 6

const CALM_AFTER = 6
const END_AFTER = 9

/** The moment of the toss decides, in its last two bits. */
export const coinFacesFromTime = (timeMs: number): CoinFaces => [timeMs % 2, Math.floor(timeMs / 2) % 2]

/** Two equal faces make the next line, from the bottom up; different ones make none. */
export function lineFromFaces([left, right]: CoinFaces): TossedLine | null {
  if (left !== right) return null
  return left === 0 ? 1 : 0
}

/** After six tosses in a row without a line the master asks for calm, after nine the time hasn't come. */
export function nextInvalidState(invalidBefore: number, isAccepted: boolean): InvalidState {
  if (isAccepted) return INITIAL_INVALID_STATE
  const invalid = invalidBefore + 1
  if (invalid >= END_AFTER) return { invalid, stage: 'ended' }
  return { invalid, stage: invalid === CALM_AFTER ? 'calm' : 'none' }
}

interface Swipe {
  lastX: number
  /** Where the finger last turned round. */
  turnX: number
  direction: number
}

const SWIPE_MOVE_MIN_PX = 3
const SWIPE_REVERSAL_MIN_PX = 18

/** A finger that goes to and fro shakes the shell each time it turns round after a real way. */
export function swipeTracker(startX: number) {
  let swipe: Swipe = { lastX: startX, turnX: startX, direction: 0 }

  return (x: number): 'still' | 'moved' | 'stroke' => {
    const { lastX, turnX, direction } = swipe
    if (Math.abs(x - lastX) < SWIPE_MOVE_MIN_PX) return 'still'
    const heading = Math.sign(x - lastX)
    const hasTurned = heading !== direction
    swipe = { lastX: x, turnX: hasTurned ? lastX : turnX, direction: heading }
    const isStroke = hasTurned && direction !== 0 && Math.abs(lastX - turnX) >= SWIPE_REVERSAL_MIN_PX
    return isStroke ? 'stroke' : 'moved'
  }
}
