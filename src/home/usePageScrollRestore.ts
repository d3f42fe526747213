import { useLayoutEffect, useRef } from 'react'
import { usePage } from '@/pagestack/PageContext.ts'
import { scrollPageTo, usePageScroll } from '@/pagestack/usePageScroll.ts'
import { clock } from '@/shared/clock.ts'
import { registerPersonalData } from '@/state/logout.ts'

const SAVED_SCROLL_TOPS = new Map<string, number>()
registerPersonalData(() => SAVED_SCROLL_TOPS.clear())

const SCROLL_RESTORE_DELAY_MS = 300

/** Brings a tab's page back to where the user left it, though it was closed meanwhile. */
export function usePageScrollRestore(pageKey: string) {
  const { key } = usePage()
  const isRestoring = useRef(false)

  usePageScroll(scrollTop => {
    if (!isRestoring.current) SAVED_SCROLL_TOPS.set(pageKey, scrollTop)
  })

  useLayoutEffect(() => {
    const scrollTop = SAVED_SCROLL_TOPS.get(pageKey)
    if (!scrollTop) return
    isRestoring.current = true
    scrollPageTo(scrollTop, key)
    // What came a moment later has made the page as long as it was.
    const cancel = clock.after(SCROLL_RESTORE_DELAY_MS, () => {
      scrollPageTo(scrollTop, key)
      isRestoring.current = false
    })
    return () => {
      cancel()
      isRestoring.current = false
    }
  }, [pageKey, key])
}
