/*
 * Shows the shell and what falls around it, driven by the phase of the cast. A toss lifts the
 * stage towards the viewer, drops the digits of the seed during 'inject', shakes the shell, then
 * tips it while TossedCoins lets the coins out. The finger, the tilt, the floating and the shaking
 * each move an element of their own, nested in that order. On a shared element one transform would
 * replace the other.
 */
import { type RefObject, useDeferredValue, useRef } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { LIUYAO_IMAGES } from '../../kit/throwing/liuyaoImages.ts'
import { seedDigits } from '../../kit/throwing/ritualTime.ts'
import { useLoopedMotion } from '../../kit/throwing/useLoopedMotion.ts'
import { FallingDigits } from '../SeedClock.tsx'
import { HEXAGRAM_LINES } from './coinCast.ts'
import type { CoinCast, CoinCastPhase } from './createCoinCast.ts'
import { TossedCoins } from './TossedCoins.tsx'

interface CoinStageProps {
  /**
   * Passed on whole, because TossedCoins subscribes to the same store.
   */
  cast: CoinCast
  /** Follows the finger. */
  held: RefObject<HTMLDivElement | null>
}

/** The shell, and the two coins that fall out of it. */
export function CoinStage({ cast, held }: CoinStageProps) {
  const { useCast } = cast
  const phase = useCast(state => state.phase)
  // Set by the stroke that starts a toss and kept afterwards, so the phase has to say when its
  // digits fall.
  const seed = useCast(state => state.seed)
  // What the hand feels first is drawn first.
  const fallingSeed = useDeferredValue(phase === 'inject' ? seed : null)
  // Separate from the phase: in 'shaking' the hand may pause, and the shell then stops in the
  // middle of its swing instead of settling.
  const isMoving = useCast(state => state.isMoving)
  const isComplete = useCast(({ lines }) => lines.length === HEXAGRAM_LINES)
  // Covers the fall and the rest after it, so the shell stays tipped for 880 + 950 ms before an
  // ordinary toss returns to 'idle'.
  const areCoinsOut = phase === 'pour' || phase === 'land'
  const isInHand = phase === 'inject' || phase === 'shaking'
  const floating = useRef<HTMLDivElement>(null)
  // Goes on through the tosses and ends when the sixth line lands, before the screen starts to
  // leave.
  useLoopedMotion(floating, FLOAT_FRAMES, {
    durationMs: 5500,
    isOn: !isComplete,
    settleMs: 300,
    settleEasing: 'ease-out',
  })
  const shell = useRef<HTMLImageElement>(null)
  // A single jolt counts as movement for 400 ms, just longer than one round of 380 ms, so even a
  // short shake can show a full swing.
  useLoopedMotion(shell, SHAKE_FRAMES, {
    durationMs: 380,
    isOn: phase === 'shaking',
    isPaused: !isMoving,
    settleMs: 240,
    settleEasing: 'ease-out',
  })

  return (
    <div className="tv-throw-lit tv-coin-stage mt-44" style={{ transform: coinStageTransform(phase) }}>
      <div className="tv-throw-glow" />
      <div className={classNames('tv-shell-shadow', isInHand && 'tv-shell-shadow-far')} />
      <div ref={held} className="tv-shell-held">
        <div className={classNames('tv-shell-tilt', areCoinsOut && 'tv-shell-poured')}>
          <div ref={floating}>
            <img
              ref={shell}
              src={LIUYAO_IMAGES.shellBrass}
              alt=""
              className="h-115 w-184"
              draggable={false}
            />
          </div>
        </div>
      </div>
      {fallingSeed !== null && <FallingDigits digits={seedDigits(fallingSeed)} />}
      <TossedCoins cast={cast} />
    </div>
  )
}

/**
 * The stage is largest in the hand and draws back halfway when the coins fall. After the sixth
 * line the phase remains 'land', so it keeps the size of 1.16 until the screen has left.
 */
function coinStageTransform(phase: CoinCastPhase): string {
  if (phase === 'idle') return 'none'
  const isInHand = phase === 'inject' || phase === 'shaking'
  return isInHand ? 'translateY(-1.4rem) scale(1.34)' : 'translateY(-0.8rem) scale(1.16)'
}

/**
 * Begins and ends at rest, so the loop closes without a jump; the middle frame has no offset and
 * falls at half the time.
 */
const FLOAT_FRAMES: Keyframe[] = [
  { transform: 'none', easing: 'ease-in-out' },
  { transform: 'translateY(-0.4rem) rotate(0.8deg)', easing: 'ease-in-out' },
  { transform: 'none' },
]

/** To and fro, and never twice quite the same way: it has weight. */
const SHAKE_FRAMES: Keyframe[] = [
  { transform: 'translate(0, 0) rotate(0deg)' },
  { transform: 'translate(-0.5rem, -0.25rem) rotate(-6deg)', offset: 0.2 },
  { transform: 'translate(0.4375rem, 0.125rem) rotate(5deg)', offset: 0.45 },
  { transform: 'translate(-0.375rem, 0.1875rem) rotate(-4deg)', offset: 0.68 },
  { transform: 'translate(0.5rem, -0.1875rem) rotate(6deg)', offset: 0.88 },
  { transform: 'translate(0, 0) rotate(0deg)' },
]
