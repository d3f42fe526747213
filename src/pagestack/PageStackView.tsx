/*
 * Draws one PageView for each open page and keeps the document's title in step with the top one.
 * The stack's pages first pass through usePagesInSight, which may still hand out the earlier list;
 * all that follows, slides included, works from that list. While the two lists differ, the page on
 * top takes no input.
 */
import { useEffect, useState, useSyncExternalStore } from 'react'
import { clock } from '@/shared/clock.ts'
import { onAppHide, onAppShow } from './appEvents.ts'
import type { StackPage } from './createPageStack.ts'
import { NoticesView } from './NoticesView.tsx'
import { PageView } from './PageView.tsx'
import { pageStack } from './pageStack.ts'
import { slideBetween, usePageSlide } from './usePageSlide.ts'
import { usePagesInSight } from './usePagesInSight.ts'

/** Draws the open pages, of which only the one on top is seen, and the notices above them. */
export function PageStackView() {
  const openPages = useSyncExternalStore(pageStack.subscribe, pageStack.pages)
  const pages = usePagesInSight(openPages)
  const isAppInFront = useSyncExternalStore(subscribeToApp, () => document.visibilityState === 'visible')
  const [slide, endSlide] = usePageSlide(pages)
  const isJustUncovered = useJustUncovered(pages)
  const top = pages.at(-1)
  const title = top?.route.title

  useEffect(() => {
    if (title) document.title = title
  }, [title])

  // A page that slides out is no longer in the list, so it is added at the end until its slide is
  // over; its key lets it keep its box. The page to leave visible below is the second from the top
  // on the way in, and the top itself on the way out: of three pages, index 1 or index 2.
  return (
    <>
      {(slide?.direction === 'out' ? [...pages, slide.page] : pages).map((page, index) => (
        <PageView
          key={page.key}
          page={page}
          isOnTop={page === top}
          isLeaving={pages !== openPages}
          isAppInFront={isAppInFront}
          slide={slide?.page.key === page.key ? slide.direction : undefined}
          onSlideEnd={endSlide}
          isUncovered={slide !== null && index === pages.length - (slide.direction === 'in' ? 2 : 1)}
        />
      ))}
      {isJustUncovered && <div className="fixed inset-0" />}
      <NoticesView />
    </>
  )
}

const DOUBLE_TAP_MS = 300

/** The second of two quick taps was meant for the page that has closed, not for what lies there below. */
function useJustUncovered(pages: readonly StackPage[]): boolean {
  const [before, setBefore] = useState(pages)
  const [uncovered, setUncovered] = useState<typeof pages | null>(null)
  // Set while rendering, so React draws again at once and the shield is there before the uncovered
  // page can be tapped.
  if (pages !== before) {
    setBefore(pages)
    if (slideBetween(before, pages)?.direction === 'out') setUncovered(pages)
  }
  useEffect(() => {
    // The effect hands back the timer's cancel function, so another page closing within the 300 ms
    // starts the full time again.
    if (uncovered) return clock.after(DOUBLE_TAP_MS, () => setUncovered(null))
  }, [uncovered])
  return uncovered !== null
}

function subscribeToApp(listener: () => void) {
  const stops = [onAppShow(listener), onAppHide(listener)]
  return () => {
    for (const stop of stops) stop()
  }
}
