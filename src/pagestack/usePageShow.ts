import { createContext, useContext, useEffect, useRef } from 'react'

export const PageVisibleContext = createContext(true)

/** Whether the user can see the page: it is on top, and the app is in front. */
export const usePageVisible = () => useContext(PageVisibleContext)

/** Runs `callback` each time the page is shown again, after another page or another app was in front. */
export const usePageShow = (callback: () => void) => useVisibilityChange(true, callback)

/** Runs `callback` each time another page or another app comes in front of the page. */
export const usePageHide = (callback: () => void) => useVisibilityChange(false, callback)

function useVisibilityChange(awaited: boolean, callback: () => void) {
  const isVisible = usePageVisible()
  const previous = useRef(isVisible)
  const latest = useRef(callback)
  useEffect(() => {
    latest.current = callback
  })
  useEffect(() => {
    if (previous.current === isVisible) return
    previous.current = isVisible
    if (isVisible === awaited) latest.current()
  }, [isVisible, awaited])
}
