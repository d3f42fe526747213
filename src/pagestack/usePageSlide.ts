import { useCallback, useEffect, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import type { StackPage } from './createPageStack.ts'
import { prefersStillness } from './prefersStillness.ts'

export interface PageSlide {
  /** Comes in over the page below, or leaves it again. */
  direction: 'in' | 'out'
  page: StackPage
}

/** An animation that never ran reports no end. */
const PATIENCE_MS = 1000

/** The page that moves just now. One that takes another's place, or begins anew, appears at once. */
export function usePageSlide(pages: readonly StackPage[]) {
  const [before, setBefore] = useState(pages)
  const [slide, setSlide] = useState<PageSlide | null>(null)
  if (pages !== before) {
    setBefore(pages)
    setSlide(prefersStillness() ? null : slideBetween(before, pages))
  }

  useEffect(() => {
    if (slide) return clock.after(PATIENCE_MS, () => setSlide(null))
  }, [slide])

  return [slide, useCallback(() => setSlide(null), [])] as const
}

export function slideBetween(before: readonly StackPage[], now: readonly StackPage[]): PageSlide | null {
  const [shorter, longer] = before.length < now.length ? [before, now] : [now, before]
  const page = longer.at(-1)
  const liesOnTop =
    shorter.length < longer.length && shorter.every(({ key }, index) => longer[index]?.key === key)
  if (!page || !liesOnTop || shorter.length === 0) return null
  return { direction: longer === now ? 'in' : 'out', page }
}
