/*
 * Shows a single throw of a die, from the first hint to the announced number. useDiceThrow owns
 * the state and its timers; this screen only reads the phase and the seed and derives the rest
 * from them while rendering. The phases run from idle through inject, throw and land to done, and
 * choose between hints, falling digits, a tumbling die and the result. The seed is the time of the
 * first stroke, so the clock on show and the number of the die come from the same value.
 */
import { useDeferredValue } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { TaijiSpinner } from '@/ui/TaijiSpinner.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { ShakeHint } from '../../kit/throwing/ShakeHint.tsx'
import { SWIPE_UP_ARROW_SVG } from '../../kit/throwing/swipeGlyphs.ts'
import type { ShakeMode } from '../../kit/throwing/useShakeGesture.ts'
import { FallingDigits, SeedClock } from '../SeedClock.tsx'
import { ThrowPrompt, ThrowScreen, ThrowVeil } from '../ThrowScreen.tsx'
import { type DicePhase, dieFaceFromTime } from './createDiceThrow.ts'
import { Die3D } from './Die3D.tsx'
import { useDiceThrow } from './useDiceThrow.ts'
import './diceThrow.css'

interface DiceThrowScreenProps {
  question?: string
  title: string
  prompt: string
  hint: string
  /** Called once: a new throw takes a new screen. */
  onSubmit: (value: number) => void
}

export function DiceThrowScreen({ question, title, prompt, hint, onSubmit }: DiceThrowScreenProps) {
  const { dice, mode, finger } = useDiceThrow(onSubmit)
  const { phase, seed, isLeaving } = dice.useThrow()
  // Digits fall during inject alone. Deferring them lets React show the change of phase first and
  // add the digits in a less urgent render right after.
  const fallingSeed = useDeferredValue(phase === 'inject' ? seed : null)
  const hasLanded = phase === 'land' || phase === 'done'
  // The die keeps showing six until it lands, so nothing gives the result away early. A seed of
  // 6000002 leaves 2 when divided by six and shows 3.
  const value = seed !== null && hasLanded ? dieFaceFromTime(seed) : 6
  // The veil stays down from the first stroke until the result is announced.
  const isDimmed = seed !== null && phase !== 'done'

  return (
    <ThrowScreen
      question={question}
      isLeaving={isLeaving}
      className="tv-dice-throw"
      testId="chat.liuyao.dice"
      {...finger}
    >
      <ThrowVeil isDown={isDimmed} />
      <div className="tv-dice-throw-main">
        <h1 className="font-brush text-26 text-ink leading-[1.3]" {...testIdProps('chat.liuyao.dice-title')}>
          {title}
        </h1>
        <p className="mt-8 min-h-24 text-balance px-(--tv-ritual-page-x) text-center font-body text-14 text-ink-soft">
          {prompt}
        </p>
        <div className="tv-throw-lit mt-14">
          <SeedClock seed={seed} />
        </div>
        <div className={classNames('tv-throw-lit tv-die-stage', isDimmed && 'tv-die-stage-near')}>
          <div className="tv-throw-glow" />
          <div className={classNames('tv-die-ember', phase === 'inject' && 'tv-die-ember-on')} />
          <Die3D v={value} size={42} isThrown={phase === 'throw'} />
          {fallingSeed !== null && <FallingDigits digits={String(fallingSeed).slice(-9)} />}
        </div>
      </div>
      <div className="tv-dice-throw-prompt">
        <p
          className="h-28 font-body text-17 text-amber-warm tracking-[0.08em]"
          role="status"
          {...testIdProps('chat.liuyao.dice-status')}
        >
          {phase === 'done' && `得 ${value} 点`}
        </p>
        <DicePrompt phase={phase} mode={mode} />
        {hint && <p className="mt-10 font-body text-12 text-ink-faint">{hint}</p>}
      </div>
    </ThrowScreen>
  )
}

/**
 * Empty during inject, throw and land; the fixed height keeps the lines around it in place. The
 * spinner covers the time between the result and onSubmit.
 */
const DicePrompt = ({ phase, mode }: { phase: DicePhase; mode: ShakeMode }) => (
  <div className="flex h-132 flex-col items-center before:flex-1" {...testIdProps('chat.liuyao.dice-roll')}>
    {phase === 'done' && <TaijiSpinner size={92} spinSeconds={4} />}
    {phase === 'idle' &&
      (mode === 'armed' ? (
        <ShakeHint okText="摇一摇 · 掷骰" swipeVerb="滑动" testIdKey="chat.liuyao.dice-shake-start" />
      ) : (
        <>
          <img src={SWIPE_UP_ARROW_SVG} alt="" className="h-94 w-54 animate-ask-bob opacity-80" />
          <ThrowPrompt>滑动 · 掷骰</ThrowPrompt>
        </>
      ))}
  </div>
)
