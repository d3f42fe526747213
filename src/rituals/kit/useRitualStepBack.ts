import { createContext, type RefObject, useContext, useEffect } from 'react'

export const RitualStepBackContext = createContext<RefObject<(() => void) | null>>({ current: null })

/** While a screen has a way back of its own, the pill 退出 takes that one instead of leaving the ritual. */
export function useRitualStepBack(stepBack: (() => void) | null) {
  const current = useContext(RitualStepBackContext)
  useEffect(() => {
    current.current = stepBack
    return () => {
      current.current = null
    }
  })
}
