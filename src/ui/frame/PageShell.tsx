import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react'
import { usePageVisible } from '@/pagestack/usePageShow.ts'
import { classNames } from '../classNames.ts'

export const MAX_AUTO_LOAD_CALLS = 20

interface PageShellProps {
  background?: ReactNode
  header?: ReactNode
  children?: ReactNode
  bodyClassName?: string
  footer?: ReactNode
  overlay?: ReactNode
  /** Called again and again near the end of the body: it must ignore calls while it is loading. */
  onBodyScrollToLower?: () => void
  /** Each new value scrolls the body to the top. */
  scrollToTopKey?: unknown
}

/** In a wide window what stands in it stays as narrow as a page of a book, and the window's whole width scrolls. */
export function PageShell({
  background,
  header,
  children,
  bodyClassName,
  footer,
  overlay,
  onBodyScrollToLower,
  scrollToTopKey,
}: PageShellProps) {
  const body = useRef<HTMLDivElement>(null)
  const autoLoadCalls = useRef(0)
  // A list that grew while the page was covered is measured when the page shows again.
  const isVisible = usePageVisible()

  // biome-ignore lint/correctness/useExhaustiveDependencies: new children may be the ones that fill the page
  useEffect(() => {
    const scroller = body.current
    if (!isVisible || !onBodyScrollToLower || !scroller?.clientHeight) return
    if (contentFitsViewport(scroller)) {
      if (autoLoadCalls.current >= MAX_AUTO_LOAD_CALLS) return
      autoLoadCalls.current += 1
    } else if (!isAtPageEnd(scroller)) return
    // Who has scrolled to the end asked for more then, but a reload drops the page that was on its way or had failed.
    onBodyScrollToLower()
  }, [children, onBodyScrollToLower, isVisible])

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new key is the caller's wish to see the top
  useLayoutEffect(() => {
    if (body.current) body.current.scrollTop = 0
  }, [scrollToTopKey])

  return (
    <div className="relative flex h-dvh min-h-dvh-safe flex-col overflow-hidden bg-paper">
      {background}
      {header}
      <div
        ref={body}
        className={classNames(
          'relative z-10 grid min-h-0 flex-1 grid-cols-[minmax(0,640px)] justify-center overflow-y-auto overflow-x-hidden',
          bodyClassName,
        )}
        onScroll={onBodyScrollToLower && (event => isAtPageEnd(event.currentTarget) && onBodyScrollToLower())}
      >
        <div>{children}</div>
      </div>
      {footer && <div className="relative z-10 mx-auto w-full max-w-[640px] shrink-0">{footer}</div>}
      {overlay}
    </div>
  )
}

export const PAGE_END_THRESHOLD_PX = 60

/** Whether the content leaves nothing to scroll for. A covered page measures nothing and gives null. */
export function contentFitsViewport(scroller: HTMLElement | null): boolean | null {
  if (!scroller || scroller.clientHeight === 0) return null
  return scroller.scrollHeight <= scroller.clientHeight + PAGE_END_THRESHOLD_PX
}

const isAtPageEnd = ({ scrollTop, clientHeight, scrollHeight }: HTMLElement) =>
  scrollTop + clientHeight >= scrollHeight - PAGE_END_THRESHOLD_PX
