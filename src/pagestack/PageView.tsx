import { memo, useState } from 'react'
import type { StackPage } from './createPageStack.ts'
import { PageContent } from './PageContent.tsx'
import { PageContext } from './PageContext.ts'
import { PageVisibleContext } from './usePageShow.ts'

interface Props {
  page: StackPage
  isOnTop: boolean
  /** Still in sight while the next page loads: a second tap must not open that page twice. */
  isLeaving?: boolean
  isAppInFront: boolean
}

/** Unlike `display: none` this keeps sizes and offsets, and no animation starts again on the way back. */
const COVERED = '[content-visibility:hidden]'

/** The full-screen box of one open page. Covered, it stays as it is, unseen. */
export const PageView = memo(function PageView({ page, isOnTop, isLeaving = false, isAppInFront }: Props) {
  // After a reload the covered pages wait: each starts when the user comes back to it.
  const [isStarted, setStarted] = useState(isOnTop)
  if (isOnTop && !isStarted) setStarted(true)

  const scrolling = page.route.disableScroll ? 'overflow-hidden' : 'overflow-x-hidden overflow-y-auto'
  return (
    <div
      className={`fixed inset-0 bg-paper ${scrolling} ${isOnTop ? '' : COVERED}`}
      data-page-key={page.key}
      inert={!isOnTop || isLeaving}
    >
      {isStarted && (
        <PageContext value={page}>
          <PageVisibleContext value={isOnTop && isAppInFront}>
            <PageContent route={page.route} />
          </PageVisibleContext>
        </PageContext>
      )}
    </div>
  )
})
