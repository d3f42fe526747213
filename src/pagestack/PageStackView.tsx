import { useEffect, useSyncExternalStore } from 'react'
import { onAppHide, onAppShow } from './appEvents.ts'
import { NoticesView } from './NoticesView.tsx'
import { PageView } from './PageView.tsx'
import { pageStack } from './pageStack.ts'
import { usePageSlide } from './usePageSlide.ts'
import { usePagesInSight } from './usePagesInSight.ts'

/** Draws the open pages, of which only the one on top is seen, and the notices above them. */
export function PageStackView() {
  const openPages = useSyncExternalStore(pageStack.subscribe, pageStack.pages)
  const pages = usePagesInSight(openPages)
  const isAppInFront = useSyncExternalStore(subscribeToApp, () => document.visibilityState === 'visible')
  const [slide, endSlide] = usePageSlide(pages)
  const top = pages.at(-1)
  const title = top?.route.title

  useEffect(() => {
    if (title) document.title = title
  }, [title])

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
      <NoticesView />
    </>
  )
}

function subscribeToApp(listener: () => void) {
  const stops = [onAppShow(listener), onAppHide(listener)]
  return () => {
    for (const stop of stops) stop()
  }
}
