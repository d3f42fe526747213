import { useEffect, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import type { StackPage } from './createPageStack.ts'
import { loadedPage, loadPage } from './pageCode.ts'

/** Someone who waits longer wants to see that something happens. */
const PATIENCE_MS = 500

/** What was in sight stays there until the code of the next page has arrived: no blank page flashes up between. */
export function usePagesInSight(pages: readonly StackPage[]): readonly StackPage[] {
  const [inSight, setInSight] = useState(pages)
  const route = pages.at(-1)?.route
  const isReady = !route || loadedPage(route) !== undefined

  useEffect(() => {
    const show = () => setInSight(pages)
    if (!route || isReady) return show()
    const stop = clock.after(PATIENCE_MS, show)
    let isWanted = true
    loadPage(route)
      .catch(() => {})
      .then(() => isWanted && show())
    return () => {
      isWanted = false
      stop()
    }
  }, [pages, route, isReady])

  return isReady ? pages : inSight
}
