import { useCallback, useEffect, useRef, useState } from 'react'
import { deviceMotionShake } from '@/platform/motion/deviceMotionShake.ts'
import { vibrateShort } from '@/platform/vibration.ts'
import { clock } from '@/shared/clock.ts'

/** "armed": the phone tells when it is shaken. "swipe": only a finger on the glass can shake. */
export type ShakeMode = 'armed' | 'swipe'

/** After a jolt the hand counts as moving for a while. */
const AGITATION_IDLE_MS = 400

/** What the phone or its user has answered; asked once for as long as the page lives. */
let answeredMode: ShakeMode | null = null

export function useShakeGesture(onShake: () => void) {
  const [mode, setMode] = useState<ShakeMode>(answeredMode ?? 'swipe')
  const [isMoving, setMoving] = useState(false)
  const cancelIdle = useRef(() => {})
  const latestShake = useRef(onShake)
  useEffect(() => {
    latestShake.current = onShake
  })

  useEffect(() => {
    // A question of the system's that pops up in the middle of a ritual would break it.
    if (answeredMode || !deviceMotionShake.isSupported() || deviceMotionShake.requiresUserGesture()) return
    let isHere = true
    void deviceMotionShake.requestPermission().then(isGranted => {
      answeredMode = isGranted ? 'armed' : 'swipe'
      if (isHere) setMode(answeredMode)
    })
    return () => {
      isHere = false
    }
  }, [])

  const noteAgitation = useCallback(() => {
    cancelIdle.current()
    cancelIdle.current = clock.after(AGITATION_IDLE_MS, () => setMoving(false))
    setMoving(true)
  }, [])
  useEffect(() => () => cancelIdle.current(), [])

  useEffect(() => {
    if (mode !== 'armed') return
    deviceMotionShake.start(
      () => latestShake.current(),
      () => {
        vibrateShort()
        noteAgitation()
      },
    )
    return deviceMotionShake.stop
  }, [mode, noteAgitation])

  return { mode, isMoving, noteAgitation }
}
