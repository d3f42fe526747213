import { useEffect, useReducer, useState } from 'react'
import { clock } from '@/shared/clock.ts'

const RETRY_MS = 3000

/** Code that isn't needed for the first drawing. Null until it has arrived; offline it is asked for again and again. */
export function useLateModule<T extends object>(load: () => Promise<T>, isNeeded = true): T | null {
  const [loaded, setLoaded] = useState<T | null>(null)
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads anew
  useEffect(() => {
    if (!isNeeded || loaded) return
    let stop = () => {}
    load().then(setLoaded, () => {
      stop = clock.after(RETRY_MS, tryAgain)
    })
    return () => stop()
  }, [load, isNeeded, loaded, attempt])

  return loaded
}
