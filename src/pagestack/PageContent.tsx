/*
 * Draws a route's page, with a spinner until its code is there. Failures of loading and of drawing
 * both end up in the guard around it, whose retry mounts everything below anew.
 */
import { useEffect, useState } from 'react'
import { PageErrorGuard } from './PageErrorGuard.tsx'
import type { PageRoute } from './PageRoute.ts'
import { loadedPage, loadPage } from './pageCode.ts'
import { Spinner } from './Spinner.tsx'
import { startAfresh } from './startAfresh.ts'

/** A page, once its code has arrived. Code that fails to load, or to run, can be tried again. */
export function PageContent({ route }: { route: PageRoute }) {
  const [attempt, setAttempt] = useState(0)

  const handleRetry = () => {
    // The first retry only mounts the page again; from the second on, startAfresh is called before
    // that.
    if (attempt > 0) startAfresh()
    setAttempt(attempt + 1)
  }

  return (
    <PageErrorGuard key={attempt} onRetry={handleRetry}>
      <LoadedPage route={route} />
    </PageErrorGuard>
  )
}

function LoadedPage({ route }: { route: PageRoute }) {
  const [Page, setPage] = useState(() => loadedPage(route))
  const [failure, setFailure] = useState<{ error: unknown } | null>(null)

  useEffect(() => {
    if (Page) return
    // React would call a bare component as a state updater, so it is wrapped in a function.
    loadPage(route).then(
      loaded => setPage(() => loaded),
      error => setFailure({ error }),
    )
  }, [Page, route])

  // Error boundaries don't see rejected promises. Thrown while rendering, the failure reaches the
  // guard.
  if (failure) throw failure.error
  if (Page) return <Page />
  return (
    <div className="flex min-h-full items-center justify-center text-ink-ghost">
      <Spinner className="size-28 animate-mask-in [animation-delay:500ms]" />
    </div>
  )
}
