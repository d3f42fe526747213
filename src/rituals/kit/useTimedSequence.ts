import { useEffect, useEffectEvent, useState } from 'react'
import { clock } from '@/shared/clock.ts'

/**
 * Counts through phases that last as long as given, from 0, and calls `onDone` once after the last. The phases are
 * fixed when the screen opens; leaving it cancels what is still to come.
 */
export function useTimedSequence(phasesMs: readonly number[], onDone: () => void): number {
  const [phase, setPhase] = useState(0)
  const [durations] = useState(phasesMs)
  const finish = useEffectEvent(onDone)

  useEffect(() => {
    const duration = durations[phase]
    if (duration === undefined) return
    return clock.after(duration, () => {
      setPhase(phase + 1)
      if (phase === durations.length - 1) finish()
    })
  }, [durations, phase])

  return phase
}
