/*
 * Connects one cast to the phone, the finger and the sound players. Motion and swipes end up in
 * the same stroke of the cast, and the sounds follow from its state, not from the input. The
 * finger also moves the shell directly through the held ref, without a render.
 */
import { useEffect, useRef, useState } from 'react'
import {
  playCoinLandSound,
  primeRitualAudio,
  type ShakeSoundHandle,
  startShakeSound,
} from '@/platform/audio/ritualSounds.ts'
import { clock } from '@/shared/clock.ts'
import { useFinger } from '../../kit/throwing/useFinger.ts'
import { useShakeGesture } from '../../kit/throwing/useShakeGesture.ts'
import { swipeTracker } from './coinCast.ts'
import {
  type CoinCast,
  type CoinCastHandlers,
  type CoinCastStart,
  type CoinCastState,
  createCoinCast,
} from './createCoinCast.ts'

/** A cast that follows the phone's motion and the finger, and can be heard. */
export function useCoinCast(start: CoinCastStart, handlers: CoinCastHandlers) {
  const latest = useRef(handlers)
  useEffect(() => {
    // Runs after each render, so the cast, which is made once, calls the newest handlers and not
    // those of the first render.
    latest.current = handlers
  })
  const [cast] = useState(() =>
    createCoinCast(clock, start, {
      onProgress: (...progress) => latest.current.onProgress(...progress),
      onComplete: lines => latest.current.onComplete(lines),
      onInvalidAbort: () => latest.current.onInvalidAbort(),
    }),
  )
  // The function that open returns is the cleanup: leaving the screen cancels a toss under way.
  useEffect(() => cast.open(), [cast])

  const mode = useShakeGesture(cast.shake, cast.jolt)
  useEffect(() => followWithSounds(cast), [cast])

  const held = useRef<HTMLDivElement>(null)
  const finger = useFinger(start => {
    // Browsers may hold sound back until the user touches the page.
    primeRitualAudio()
    // A new tracker for each touch, so a turn is not measured from where the last finger was.
    const swipe = swipeTracker(start.x)
    return {
      move({ x }) {
        const motion = swipe(x)
        if (motion === 'still') return
        cast.swing()
        if (motion === 'stroke') cast.stroke()
        held.current?.style.setProperty('transform', heldTransform(x - start.x))
      },
      lift() {
        cast.letGo()
        held.current?.style.removeProperty('transform')
      },
    }
  })

  return { cast, mode, finger, held }
}

const REACH_PX = 46

/** The shell hangs on the finger, and leans after it the less the farther it goes. */
function heldTransform(wayPx: number): string {
  // Starts almost in step with the finger and never passes 46 px or 7 degrees. At 110 px the pull
  // is 0.76, which gives 35.0px and 5.3deg.
  const pull = Math.tanh(wayPx / 110)
  return `translateX(${(pull * REACH_PX).toFixed(1)}px) rotate(${(pull * 7).toFixed(1)}deg)`
}

type CoinSound = 'none' | 'held' | 'rattle' | 'fall'

/**
 * 'held' keeps the shake sound ready but silent while the shell rests in the hand.
 */
function soundOf({ phase, isMoving }: CoinCastState): CoinSound {
  if (phase === 'pour') return 'fall'
  if (phase !== 'inject' && phase !== 'shaking') return 'none'
  return isMoving ? 'rattle' : 'held'
}

/** The coins rattle while the shell moves, and ring when they fall. */
function followWithSounds({ useCast }: CoinCast): () => void {
  let shaking: ShakeSoundHandle | null = null
  let cancel = () => {}

  function play(sound: CoinSound) {
    if (sound === 'fall') {
      shaking = null
      playCoinLandSound()
    } else if (sound !== 'none') {
      // One handle serves the pauses and rattles of a toss.
      shaking ??= startShakeSound()
      shaking.setPlaying(sound === 'rattle')
    }
  }

  const unsubscribe = useCast.subscribe(soundOf, sound => {
    // A change that comes before the last one was played replaces it.
    cancel()
    // Players take their time. What is seen comes first.
    cancel = clock.after(0, () => play(sound))
  })
  return () => {
    unsubscribe()
    cancel()
    shaking?.stop()
  }
}
