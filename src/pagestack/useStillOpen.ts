import { useContext, useEffect, useRef } from 'react'
import { PageContext } from './PageContext.ts'
import { pageStack } from './pageStack.ts'

/** Asked after a wait: whether the user sees the component, or will again once they come back to its page. */
export function useStillOpen(): () => boolean {
  const page = useContext(PageContext)
  const isMounted = useRef(true)
  useEffect(() => {
    isMounted.current = true
    return () => {
      isMounted.current = false
    }
  }, [])
  // A page that slides away is still mounted.
  const isPageOpen = () => !page || pageStack.pages().some(({ key }) => key === page.key)
  return () => isMounted.current && isPageOpen()
}
