import { useEffect, useRef, useState } from 'react'
import {
  playCoinLandSound,
  primeRitualAudio,
  SILENT_SHAKE_SOUND,
  startShakeSound,
} from '@/platform/audio/ritualSounds.ts'
import { clock } from '@/shared/clock.ts'
import { useFinger } from '../../kit/useFinger.ts'
import { useShakeGesture } from '../../kit/useShakeGesture.ts'
import { swipeTracker } from './coinCast.ts'
import { type CoinCast, type CoinCastHandlers, type CoinCastStart, createCoinCast } from './createCoinCast.ts'

/** A cast that follows the phone's motion and the finger, and can be heard. */
export function useCoinCast(start: CoinCastStart, handlers: CoinCastHandlers) {
  const latest = useRef(handlers)
  useEffect(() => {
    latest.current = handlers
  })
  const [cast] = useState(() =>
    createCoinCast(clock, start, {
      onProgress: (...progress) => latest.current.onProgress(...progress),
      onComplete: lines => latest.current.onComplete(lines),
      onInvalidAbort: () => latest.current.onInvalidAbort(),
    }),
  )
  useEffect(() => cast.open(), [cast])

  // A finger that has swung the shell keeps it going until the coins fall.
  const [isSwung, setSwung] = useState(false)
  const gesture = useShakeGesture(() => {
    setSwung(false)
    cast.stroke()
    cast.rest()
  })
  const isMoving = gesture.isMoving || isSwung
  useCoinSounds(cast, isMoving)

  const held = useRef<HTMLDivElement>(null)
  const finger = useFinger(start => {
    primeRitualAudio()
    const swipe = swipeTracker(start.x)
    return {
      move({ x }) {
        const motion = swipe(x)
        if (motion === 'still') return
        setSwung(true)
        gesture.noteAgitation()
        if (motion === 'stroke') cast.stroke()
        held.current?.style.setProperty('transform', heldTransform(x - start.x))
      },
      lift() {
        cast.letGo()
        held.current?.style.removeProperty('transform')
      },
    }
  })

  return { cast, mode: gesture.mode, isMoving, finger, held }
}

const REACH_PX = 46

/** The shell hangs on the finger, and leans after it the less the farther it goes. */
function heldTransform(wayPx: number): string {
  const pull = Math.tanh(wayPx / 110)
  return `translateX(${(pull * REACH_PX).toFixed(1)}px) rotate(${(pull * 7).toFixed(1)}deg)`
}

function useCoinSounds({ useCast }: CoinCast, isMoving: boolean) {
  const isShaking = useCast(({ phase }) => phase === 'inject' || phase === 'shaking')
  const isPouring = useCast(({ phase }) => phase === 'pour')
  const shakeSound = useRef(SILENT_SHAKE_SOUND)

  useEffect(() => {
    if (!isShaking) return
    shakeSound.current = startShakeSound()
    return () => shakeSound.current.stop()
  }, [isShaking])
  useEffect(() => {
    if (isShaking) shakeSound.current.setPlaying(isMoving)
  }, [isShaking, isMoving])
  useEffect(() => {
    if (isPouring) playCoinLandSound()
  }, [isPouring])
}
