import { useContext, useEffect, useEffectEvent, useState } from 'react'
import { deviceMotionShake } from '@/platform/motion/deviceMotionShake.ts'
import { vibrateShort } from '@/platform/vibration.ts'
import { ShakePausedContext } from './ShakePausedContext.ts'

/** "armed": the phone tells when it is shaken. "swipe": only a finger on the glass can shake. */
export type ShakeMode = 'armed' | 'swipe'

/** What the phone has answered; asked once for as long as the page lives. */
let answeredMode: ShakeMode | null = null

async function findShakeMode(): Promise<ShakeMode> {
  if (answeredMode) return answeredMode
  // A question of the system's that pops up in the middle of a ritual would break it.
  if (!deviceMotionShake.isSupported() || (await deviceMotionShake.requiresUserGesture())) return 'swipe'
  answeredMode = (await deviceMotionShake.requestPermission()) ? 'armed' : 'swipe'
  return answeredMode
}

/** `onAgitation` tells of every small jolt in between. */
export function useShakeGesture(onShake: () => void, onAgitation?: () => void): ShakeMode {
  const [mode, setMode] = useState<ShakeMode>(answeredMode ?? 'swipe')
  const isPaused = useContext(ShakePausedContext)
  const handleShake = useEffectEvent(onShake)
  const handleAgitation = useEffectEvent(() => {
    vibrateShort()
    onAgitation?.()
  })

  useEffect(() => {
    let isHere = true
    void findShakeMode().then(found => isHere && setMode(found))
    return () => {
      isHere = false
    }
  }, [])

  useEffect(() => {
    if (mode !== 'armed' || isPaused) return
    deviceMotionShake.start(
      () => handleShake(),
      () => handleAgitation(),
    )
    return deviceMotionShake.stop
  }, [mode, isPaused])

  return mode
}
