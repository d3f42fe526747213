import type { InvalidState, TossedLine } from '@/chat/engine/ritual/ritualCollected.ts'
import type { Clock } from '@/shared/clock.ts'
import { createStore } from '@/state/createStore.ts'
import { createHandMotion } from '../handMotion.ts'
import { coinFacesFromTime, HEXAGRAM_LINES, lineFromFaces, nextInvalidState } from './coinCast.ts'

export type CoinCastPhase = 'idle' | 'inject' | 'shaking' | 'pour' | 'land'

const INJECT_MS = 760
const EARLIEST_POUR_MS = INJECT_MS + 1500
const LATEST_POUR_MS = INJECT_MS + 8000
/** From the pour until the coins lie still. */
const FALL_MS = 880
const SETTLE_MS = 950
/** After a jolt the phone counts as moving for a while. */
const JOLT_MS = 400
/** The sixth line is looked at for a while. */
const FINAL_HOLD_MS = 1400
const FADE_OUT_MS = 430

export interface CoinCastState {
  phase: CoinCastPhase
  /** From the bottom up. */
  lines: readonly TossedLine[]
  streak: InvalidState
  /** The moment at which the current or the last toss began: it decides what the coins show. */
  seed: number | null
  /** The shell is being shaken, now. */
  isMoving: boolean
  /** The last toss made no line. */
  isInvalid: boolean
  /** The hexagram stands, and the screen makes room for the next step. */
  isLeaving: boolean
  /** The hexagram stands, but the server doesn't know it yet. */
  isUnsent: boolean
}

export interface CoinCastHandlers {
  /** After each landing, and when the user has come to rest. */
  onProgress(lines: readonly TossedLine[], streak: InvalidState): Promise<unknown>
  /** False when the six lines didn't reach the server. */
  onComplete(lines: readonly TossedLine[]): Promise<boolean>
  onInvalidAbort(): void
}

export type CoinCastStart = Pick<CoinCastState, 'lines' | 'streak'>
export type CoinCast = ReturnType<typeof createCoinCast>

/** Two coins, thrown until six lines stand. */
export function createCoinCast(clock: Clock, start: CoinCastStart, handlers: CoinCastHandlers) {
  const useCast = createStore<CoinCastState>(
    () => ({
      phase: 'idle',
      lines: start.lines.slice(0, HEXAGRAM_LINES),
      streak: start.streak,
      seed: null,
      isMoving: false,
      isInvalid: false,
      isLeaving: false,
      isUnsent: false,
    }),
    { name: 'coinCast' },
  )
  const { getState, setState } = useCast
  const hand = createHandMotion(
    clock,
    { injectMs: INJECT_MS, earliestMs: EARLIEST_POUR_MS, latestMs: LATEST_POUR_MS },
    { onFlying: () => setState({ phase: 'shaking' }), onRelease: pour },
  )
  let cancelNext = () => {}
  let cancelMoving = () => {}
  let isHeldByFinger = false
  let lastReport: Promise<unknown> = Promise.resolve()

  const next = (ms: number, task: () => void) => {
    cancelNext = clock.after(ms, task)
  }
  const isComplete = () => getState().lines.length === HEXAGRAM_LINES

  function report() {
    const { lines, streak } = getState()
    lastReport = handlers.onProgress(lines, streak).catch(() => {})
  }

  /** The shell was shaken to and fro once. */
  function stroke() {
    const { phase, streak } = getState()
    if (phase !== 'idle') hand.keepGoing()
    else if (!isComplete() && streak.stage === 'none') {
      setState({ phase: 'inject', seed: hand.start(), isInvalid: false })
    }
  }

  function pour() {
    setState({ phase: 'pour' })
    next(FALL_MS, land)
  }

  function land() {
    const { lines, streak, seed } = getState()
    const line = lineFromFaces(coinFacesFromTime(seed ?? 0))
    const isInvalid = line === null
    setState({
      phase: 'land',
      lines: isInvalid ? lines : [...lines, line],
      streak: nextInvalidState(streak.invalid, !isInvalid),
      isInvalid,
    })
    report()
    if (isComplete()) next(FINAL_HOLD_MS, leave)
    else next(SETTLE_MS, () => setState({ phase: 'idle' }))
  }

  function leave() {
    setState({ isLeaving: true })
    next(FADE_OUT_MS, async () => {
      const { lines } = getState()
      if (await handlers.onComplete(lines)) return
      // The last line has to be thrown again.
      setState({ phase: 'idle', lines: lines.slice(0, -1), isInvalid: true, isLeaving: false })
    })
  }

  async function sendAgain() {
    setState({ isUnsent: false })
    setState({ isUnsent: !(await handlers.onComplete(getState().lines)) })
  }

  return {
    useCast,

    /** A user who comes back to a whole hexagram has nothing left to throw. */
    open() {
      if (isComplete()) next(0, sendAgain)
      return () => {
        cancelNext()
        cancelMoving()
        hand.stop()
      }
    },

    /** A finger swings the shell: that goes on until the coins fall. */
    swing() {
      isHeldByFinger = true
      cancelMoving()
      setState({ isMoving: true })
    },
    /** The phone moves. */
    jolt() {
      if (isHeldByFinger) return
      cancelMoving()
      cancelMoving = clock.after(JOLT_MS, () => setState({ isMoving: false }))
      setState({ isMoving: true })
    },

    stroke,
    /** The phone was shaken; it may be shaken again in a moment. */
    shake() {
      isHeldByFinger = false
      stroke()
      hand.rest()
    },
    /** The finger was lifted. */
    letGo: hand.letGo,

    tap() {
      if (getState().isUnsent) void sendAgain()
    },

    /** The user has calmed down; the streak counts on. */
    goOn() {
      setState(({ streak }) => ({ streak: { ...streak, stage: 'none' } }))
      report()
    },

    /** The time hasn't come. The server must hear of it before the ritual ends. */
    async end() {
      await lastReport
      handlers.onInvalidAbort()
    },
  }
}
