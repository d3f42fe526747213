/*
 * Puts a message with a retry button in place of a page that throws. The guard never resets
 * itself: whoever passes onRetry must mount it anew, as PageContent does by changing its key.
 */
import type { ReactNode } from 'react'
import { ErrorGuard } from './ErrorGuard.tsx'
import { pageStack } from './pageStack.ts'

interface Props {
  onRetry(): void
  children: ReactNode
}

/** Offers another try of a page that fails. */
export const PageErrorGuard = ({ onRetry, children }: Props) => (
  <ErrorGuard fallback={<PageProblem onRetry={onRetry} />}>{children}</ErrorGuard>
)

function PageProblem({ onRetry }: { onRetry(): void }) {
  // The stack never closes its first page, so with a single page open the button would do nothing.
  // The count is read once per drawing, without a subscription.
  const canGoBack = pageStack.pages().length > 1
  return (
    <div className="flex min-h-full flex-col items-center justify-center gap-28 px-32 font-body" role="alert">
      <div className="flex flex-col items-center gap-8">
        <p className="text-18 text-ink">这一页没能打开</p>
        <p className="text-13 text-ink-soft">请稍后再试一次</p>
      </div>
      <div className="flex items-center gap-12 text-15">
        {canGoBack && (
          <button
            type="button"
            className="h-40 rounded-btn border border-hair px-28 text-ink-soft"
            onClick={() => pageStack.back()}
          >
            返回
          </button>
        )}
        <button type="button" className="h-40 rounded-btn bg-btn-ink px-28 text-btn-ink-on" onClick={onRetry}>
          重试
        </button>
      </div>
    </div>
  )
}
