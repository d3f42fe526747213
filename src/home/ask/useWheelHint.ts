import { useState } from 'react'
import { syncStorage } from '@/platform/syncStorage.ts'

const TAPPED_KEY = 'tv_ask_skill_tapped'

/** Whoever has turned the wheel once on this device knows that it turns. */
export function useWheelHint() {
  const [isVisible, setVisible] = useState(isNews)
  return {
    isVisible,
    dismiss() {
      if (!isVisible) return
      setVisible(false)
      try {
        syncStorage()?.setItem(TAPPED_KEY, '1')
      } catch {
        // It then shows once more.
      }
    },
  }
}

function isNews() {
  try {
    const storage = syncStorage()
    return storage !== null && !storage.getItem(TAPPED_KEY)
  } catch {
    return false
  }
}
