/*
 * Ties one dice throw to its inputs and effects: shaking and swiping both end in stroke, and
 * changes in the throw's state set off the sound and the vibration. The throw lives as long as the
 * component that uses the hook.
 */
import { useEffect, useRef, useState } from 'react'
import { playDiceThrowSound, primeRitualAudio } from '@/platform/audio/ritualSounds.ts'
import { vibrateLong } from '@/platform/vibration.ts'
import { clock } from '@/shared/clock.ts'
import { useFinger } from '../../kit/throwing/useFinger.ts'
import { useShakeGesture } from '../../kit/throwing/useShakeGesture.ts'
import { createDiceThrow } from './createDiceThrow.ts'

const SWIPE_MIN_PX = 4

/** A throw that follows the phone's motion and the finger, and can be heard and felt. */
export function useDiceThrow(onSubmit: (value: number) => void) {
  // The throw is created once but submits seconds later; through the ref it reaches the callback
  // of the latest render.
  const latestSubmit = useRef(onSubmit)
  useEffect(() => {
    latestSubmit.current = onSubmit
  })
  const [dice] = useState(() => createDiceThrow(clock, value => latestSubmit.current(value)))
  // Leaving the screen cancels the timers, so an abandoned throw doesn't submit.
  useEffect(() => dice.stop, [dice])

  const mode = useShakeGesture(dice.stroke)
  const finger = useFinger(start => {
    // Browsers let audio start only from a user's gesture, so it is prepared during the touch.
    primeRitualAudio()
    let last = start
    return {
      move(to) {
        // Measured from the last counted point, so a slow drift adds up: 2 px is ignored, 4 px
        // along either axis is a stroke.
        if (Math.abs(to.x - last.x) < SWIPE_MIN_PX && Math.abs(to.y - last.y) < SWIPE_MIN_PX) return
        last = to
        dice.stroke()
      },
      lift: dice.letGo,
    }
  })

  // The seed is never cleared, so this turns true once, at the first stroke, and the sound starts
  // once. What the player returns serves as the effect's cleanup.
  const isThrown = dice.useThrow(({ seed }) => seed !== null)
  const hasLanded = dice.useThrow(({ phase }) => phase === 'land' || phase === 'done')
  useEffect(() => {
    if (isThrown) return playDiceThrowSound()
  }, [isThrown])
  useEffect(() => {
    if (hasLanded) vibrateLong()
  }, [hasLanded])

  return { dice, mode, finger }
}
