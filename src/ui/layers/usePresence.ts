import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import { clock } from '@/shared/clock.ts'

const EXIT_MS = 240

type Presence = 'away' | 'shown' | 'closing'

/** Keeps a layer mounted while its exit animation plays. `skipExit` makes the next hide immediate. */
export function usePresence(visible: boolean, exitMs = EXIT_MS) {
  const [presence, setPresence] = useState<Presence>(visible ? 'shown' : 'away')
  const skipsExit = useRef(false)
  const skipExit = useCallback(() => {
    skipsExit.current = true
  }, [])

  // Before the next paint: a sheet that was dragged out of sight must not show up again for one frame.
  useLayoutEffect(() => {
    const isImmediate = skipsExit.current
    skipsExit.current = false
    if (visible || isImmediate) {
      setPresence(visible ? 'shown' : 'away')
      return
    }
    setPresence(before => (before === 'away' ? 'away' : 'closing'))
    return clock.after(exitMs, () => setPresence('away'))
  }, [visible, exitMs])

  return { shown: presence !== 'away', closing: presence === 'closing', skipExit }
}
