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
  /** How the page moves just now. */
  slide?: 'in' | 'out' | undefined
  onSlideEnd?: () => void
  /** Seen while the page above it moves. */
  isUncovered?: boolean
}

/** Unlike `display: none` this keeps sizes and offsets, and no animation starts again on the way back. */
const COVERED = '[content-visibility:hidden]'

const SLIDES = { in: 'animate-page-in', out: 'animate-page-out' }

/**
 * The full-screen box of one open page. Covered, it stays as it is, unseen.
 * A second box around it carries its slide: fixed bars inside hang on whatever moves, and would scroll with the page.
 */
export const PageView = memo(function PageView(props: Props) {
  const { page, isOnTop, isLeaving = false, isAppInFront, slide, onSlideEnd, isUncovered = false } = props
  // After a reload the covered pages wait: each starts when the user comes back to it.
  const [isStarted, setStarted] = useState(isOnTop)
  if (isOnTop && !isStarted) setStarted(true)

  const scrolling = page.route.disableScroll ? 'overflow-hidden' : 'overflow-x-hidden overflow-y-auto'
  const isSeen = isOnTop || isUncovered || slide !== undefined
  return (
    <div
      className={slide && `fixed inset-0 shadow-sheet ${SLIDES[slide]}`}
      onAnimationEnd={event => event.target === event.currentTarget && onSlideEnd?.()}
    >
      <div
        className={`fixed inset-0 bg-paper ${scrolling} ${isSeen ? '' : COVERED}`}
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
    </div>
  )
})
