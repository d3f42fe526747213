import type { Clock } from '@/shared/clock.ts'
import { createStore } from '@/state/createStore.ts'
import { createHandMotion } from '../handMotion.ts'

export type DicePhase = 'idle' | 'inject' | 'throw' | 'land' | 'done'

const INJECT_MS = 700
const EARLIEST_LAND_MS = INJECT_MS + 1200
const LATEST_LAND_MS = INJECT_MS + 8000
const ROLL_OUT_MS = 320
/** The result is looked at for a while. */
const HOLD_MS = 1400
const FADE_OUT_MS = 460

interface DiceThrowState {
  phase: DicePhase
  /** The moment at which the throw began: it decides what the die shows. */
  seed: number | null
  isLeaving: boolean
}

export type DiceThrow = ReturnType<typeof createDiceThrow>

export const dieFaceFromTime = (timeMs: number) => (timeMs % 6) + 1

/** One throw of one die. */
export function createDiceThrow(clock: Clock, onSubmit: (value: number) => void) {
  const useThrow = createStore<DiceThrowState>(() => ({ phase: 'idle', seed: null, isLeaving: false }), {
    name: 'diceThrow',
  })
  const { getState, setState } = useThrow
  let cancelNext = () => {}
  const next = (ms: number, task: () => void) => {
    cancelNext = clock.after(ms, task)
  }

  const hand = createHandMotion(
    clock,
    { injectMs: INJECT_MS, earliestMs: EARLIEST_LAND_MS, latestMs: LATEST_LAND_MS },
    { onFlying: () => setState({ phase: 'throw' }), onRelease: land },
  )

  function land() {
    setState({ phase: 'land' })
    next(ROLL_OUT_MS, () => {
      setState({ phase: 'done' })
      next(HOLD_MS, leave)
    })
  }

  function leave() {
    setState({ isLeaving: true })
    next(FADE_OUT_MS, () => onSubmit(dieFaceFromTime(getState().seed ?? 0)))
  }

  return {
    useThrow,

    /** The hand moves: the die is thrown, or goes on tumbling. */
    stroke() {
      if (getState().phase === 'idle') setState({ phase: 'inject', seed: hand.start() })
      else hand.keepGoing()
      hand.rest()
    },
    letGo: hand.letGo,

    stop() {
      cancelNext()
      hand.stop()
    },
  }
}
