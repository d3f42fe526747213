import { useEffect, useSyncExternalStore } from 'react'
import { onAppHide, onAppShow } from './appEvents.ts'
import { NoticesView } from './NoticesView.tsx'
import { PageView } from './PageView.tsx'
import { pageStack } from './pageStack.ts'
import { usePagesInSight } from './usePagesInSight.ts'

/** Draws the open pages, of which only the one on top is seen, and the notices above them. */
export function PageStackView() {
  const openPages = useSyncExternalStore(pageStack.subscribe, pageStack.pages)
  const pages = usePagesInSight(openPages)
  const isAppInFront = useSyncExternalStore(subscribeToApp, () => document.visibilityState === 'visible')
  const top = pages.at(-1)
  const title = top?.route.title

  useEffect(() => {
    if (title) document.title = title
  }, [title])

  return (
    <>
      {pages.map(page => (
        <PageView
          key={page.key}
          page={page}
          isOnTop={page === top}
          isLeaving={pages !== openPages}
          isAppInFront={isAppInFront}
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
