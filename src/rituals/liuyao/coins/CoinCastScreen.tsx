/*
 * Lays out the whole toss screen around one cast made by useCoinCast. Input goes in through the
 * finger handlers on the screen and through the phone's motion; the results come back through the
 * cast's store. The parts below read that store with narrow selectors and call none of the
 * handlers themselves. Once six lines stand, the prompt gives way to a spinner while the lines are
 * handed on.
 */
import {
  INITIAL_INVALID_STATE,
  type InvalidState,
  type TossedLine,
} from '@/chat/engine/ritual/ritualCollected.ts'
import { classNames } from '@/ui/classNames.ts'
import { TaijiSpinner } from '@/ui/TaijiSpinner.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { ShakeHint } from '../../kit/throwing/ShakeHint.tsx'
import {
  SWIPE_HAND_SVG,
  SWIPE_LEFT_ARROW_SVG,
  SWIPE_RIGHT_ARROW_SVG,
} from '../../kit/throwing/swipeGlyphs.ts'
import type { ShakeMode } from '../../kit/throwing/useShakeGesture.ts'
import { SeedClock } from '../SeedClock.tsx'
import { ThrowPrompt, ThrowScreen, ThrowVeil } from '../ThrowScreen.tsx'
import { CastLines } from './CastLines.tsx'
import { CoinCastNotice } from './CoinCastNotice.tsx'
import { CoinStage } from './CoinStage.tsx'
import { HEXAGRAM_LINES } from './coinCast.ts'
import type { CoinCast, CoinCastHandlers } from './createCoinCast.ts'
import { useCoinCast } from './useCoinCast.ts'
import './coinCast.css'

interface CoinCastScreenProps extends CoinCastHandlers {
  /**
   * Shown above the toss and not used by the cast.
   */
  questionSummary?: string
  /** Where the cast goes on. Read once: later answers of the server don't disturb the coins. */
  initialLines?: readonly TossedLine[]
  /**
   * Carries the count of failed tosses over, so someone who comes back after five of them is asked
   * for calm after one more.
   */
  initialInvalidState?: InvalidState
}

/** 打卦: the user shakes two coins until six lines stand. */
export function CoinCastScreen({
  questionSummary,
  initialLines = [],
  initialInvalidState = INITIAL_INVALID_STATE,
  ...handlers
}: CoinCastScreenProps) {
  // The start values are used when the cast is created, on the first render; the handlers are
  // refreshed on later renders. The held ref must reach the shell in CoinStage, since the finger
  // moves that element directly, without a render.
  const { cast, mode, finger, held } = useCoinCast(
    { lines: initialLines, streak: initialInvalidState },
    handlers,
  )
  // Turns true 1400 ms after the sixth line lands, and false again if that line has to be thrown
  // once more.
  const isLeaving = cast.useCast(state => state.isLeaving)

  return (
    <ThrowScreen
      question={questionSummary}
      isLeaving={isLeaving}
      className="tv-coin-cast"
      testId="chat.liuyao.dagua"
      onClick={cast.tap}
      {...finger}
    >
      <TossVeil cast={cast} />
      <div className="tv-coin-cast-main">
        <CastHeading cast={cast} />
        <CastLines cast={cast} />
        <TossClock cast={cast} />
        <CoinStage cast={cast} held={held} />
      </div>
      <div className="tv-coin-cast-prompt tv-throw-lit">
        <TossResult cast={cast} />
        <TossPrompt cast={cast} mode={mode} />
      </div>
      <CoinCastNotice cast={cast} />
    </ThrowScreen>
  )
}

// Each part follows the cast by itself: a toss must not redraw the whole screen.
interface PartProps {
  cast: CoinCast
}

/** Over a whole hexagram the light comes back. */
const TossVeil = ({ cast: { useCast } }: PartProps) => (
  <ThrowVeil isDown={useCast(({ phase, lines }) => phase !== 'idle' && lines.length < HEXAGRAM_LINES)} />
)

function CastHeading({ cast: { useCast } }: PartProps) {
  // A failed toss adds no line, so the heading stays where it is: with two lines standing it says
  // 3 / 6 until a third is made.
  const count = useCast(({ lines }) => lines.length)
  const isComplete = count === HEXAGRAM_LINES
  return (
    <>
      <h1 className="font-brush text-26 text-ink leading-[1.3]">{isComplete ? '卦 已 成' : '打 卦'}</h1>
      <p
        className="mt-2 mb-16 font-body text-13 text-ink-faint tracking-[0.1em]"
        {...testIdProps('chat.liuyao.dagua-progress')}
      >
        {isComplete ? '六爻俱全' : `第 ${count + 1} / 6 爻`}
      </p>
    </>
  )
}

/** A hexagram that was cast before has no moment to show. */
function TossClock({ cast: { useCast } }: PartProps) {
  // The store keeps the seed after a toss, so it is hidden here in 'idle'. After the sixth line
  // the phase stays 'land', and its moment remains visible while the screen leaves.
  const seed = useCast(({ phase, seed }) => (phase === 'idle' ? null : seed))
  const isComplete = useCast(({ lines }) => lines.length === HEXAGRAM_LINES)
  return (
    <div className="tv-throw-lit mt-16 min-h-48">
      {(seed !== null || !isComplete) && <SeedClock seed={seed} />}
    </div>
  )
}

function TossResult({ cast: { useCast } }: PartProps) {
  // Must be asked before the last line: after a failed toss lines.at(-1) is still the line from an
  // earlier one.
  const isInvalid = useCast(state => state.isInvalid)
  // Undefined from the first stroke until the landing, so an old result doesn't stand beside
  // falling coins. It comes back with 'land' and stays through 'idle'.
  const lastLine = useCast(({ phase, lines }) =>
    phase === 'idle' || phase === 'land' ? lines.at(-1) : undefined,
  )
  // Reads as yin even when there is no line yet, so the text below checks for undefined first. It
  // can't test for truth, because a yin line is 0.
  const line = lastLine === 1 ? '阳爻 —' : '阴爻 - -'
  return (
    <p
      className={classNames(
        'h-24 font-body text-15 tracking-[0.08em]',
        isInvalid ? 'text-cinnabar-2' : 'text-amber-warm',
      )}
      role="status"
      {...testIdProps('chat.liuyao.dagua-result')}
    >
      {isInvalid ? '无效，再摇一次' : lastLine !== undefined && `得 ${line}`}
    </p>
  )
}

function TossPrompt({ cast: { useCast }, mode }: PartProps & { mode: ShakeMode }) {
  // In swipe mode the hand stays in place and stops swaying during a toss, while the text is
  // hidden; in the other modes the hint is taken out.
  const isIdle = useCast(({ phase }) => phase === 'idle')
  const isComplete = useCast(({ lines }) => lines.length === HEXAGRAM_LINES)
  // Set when a whole hexagram brought back into the screen couldn't be sent. The tap that sends it
  // again is caught by the whole screen, not by this text.
  const isUnsent = useCast(state => state.isUnsent)
  return (
    // What is larger than its place reaches down, away from the result.
    <div
      className="flex h-132 flex-col items-center before:flex-1"
      {...testIdProps('chat.liuyao.dagua-toss')}
    >
      {isComplete ? (
        <>
          <TaijiSpinner size={92} spinSeconds={4} />
          {isUnsent && <ThrowPrompt>点一下，接着走</ThrowPrompt>}
        </>
      ) : mode === 'swipe' ? (
        <>
          <SwipeSideways isSwaying={isIdle} />
          <ThrowPrompt isHidden={!isIdle}>左右滑动 · 摇卦</ThrowPrompt>
        </>
      ) : (
        isIdle && (
          <ShakeHint okText="摇一摇 · 摇卦" swipeVerb="左右滑动" testIdKey="chat.liuyao.dagua-shake-start" />
        )
      )}
    </div>
  )
}

const SwipeSideways = ({ isSwaying }: { isSwaying: boolean }) => (
  <div className="flex items-center gap-14 opacity-80">
    <img src={SWIPE_LEFT_ARROW_SVG} alt="" className="w-40" />
    <img src={SWIPE_HAND_SVG} alt="" className={classNames('h-76', isSwaying && 'tv-hand-swaying')} />
    <img src={SWIPE_RIGHT_ARROW_SVG} alt="" className="w-40" />
  </div>
)
