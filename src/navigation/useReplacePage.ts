import { useEffect } from 'react'
import { replaceRoute } from './replaceRoute.ts'
import { usePageOnTop } from './usePageOnTop.ts'

/** Puts another page in this one's place. A document that was opened over it may be read to its end first. */
export function useReplacePage(path: string | null | undefined, params?: Readonly<Record<string, string>>) {
  const isOnTop = usePageOnTop()
  useEffect(() => {
    if (path && isOnTop) replaceRoute(path, params)
  }, [path, params, isOnTop])
}
