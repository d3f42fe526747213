import { useEffect, useRef, useState } from 'react'
import { usePage } from './PageContext.ts'
import { pageContainer } from './pageContainer.ts'
import { pageStack } from './pageStack.ts'

const BOTTOM_DISTANCE_PX = 50
const SCROLLED_PX = 10

/** Runs `callback` with the page's scroll offset whenever the page scrolls. */
export function usePageScroll(callback: (scrollTop: number) => void) {
  useContainerScroll(container => callback(container.scrollTop))
}

/** Whether the page has left its top. */
export function useIsPageScrolled(): boolean {
  const [isScrolled, setScrolled] = useState(false)
  usePageScroll(scrollTop => setScrolled(scrollTop > SCROLLED_PX))
  return isScrolled
}

/** Runs `callback` each time the page is scrolled to its end, once until it has left the end again. */
export function useReachBottom(callback: () => void) {
  const wasAtBottom = useRef(false)
  useContainerScroll(({ scrollHeight, clientHeight, scrollTop }) => {
    const isAtBottom = scrollHeight - clientHeight - scrollTop <= BOTTOM_DISTANCE_PX
    if (isAtBottom && !wasAtBottom.current) callback()
    wasAtBottom.current = isAtBottom
  })
}

/** Scrolls a page at once. Code that runs later than a tap names its page: another may be on top by then. */
export function scrollPageTo(scrollTop: number, pageKey = pageStack.top()?.key) {
  if (pageKey) pageContainer(pageKey)?.scrollTo({ top: scrollTop, behavior: 'instant' })
}

function useContainerScroll(callback: (container: HTMLElement) => void) {
  const { key } = usePage()
  const latest = useRef(callback)
  useEffect(() => {
    latest.current = callback
  })
  useEffect(() => {
    const container = pageContainer(key)
    if (!container) return
    const listener = () => latest.current(container)
    container.addEventListener('scroll', listener, { passive: true })
    return () => container.removeEventListener('scroll', listener)
  }, [key])
}
