import { useEffect } from 'react'
import { pageStack } from '@/pagestack/pageStack.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { replaceRoute } from './replaceRoute.ts'
import { usePageOnTop } from './usePageOnTop.ts'

/** Puts another page in this one's place, or goes back to it where it lies right below. A document that was opened over it may be read to its end first. */
export function useReplacePage(path: string | null | undefined, params?: Readonly<Record<string, string>>) {
  const isOnTop = usePageOnTop()
  useEffect(() => {
    if (!path || !isOnTop) return
    const isBelow = !params && pageStack.pages().at(-2)?.fullPath === path
    if (isBelow) routeNavigator.back()
    else replaceRoute(path, params)
  }, [path, params, isOnTop])
}
