import { useEffect } from 'react'

/** The chat comes back once a ritual has nothing left to show. */
export function useRitualEnd(isOver: boolean, onClose: () => void) {
  useEffect(() => {
    if (isOver) onClose()
  }, [isOver, onClose])
}
