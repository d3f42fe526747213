import { usePage } from '@/pagestack/PageContext.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { backOrHome } from './backOrHome.ts'

/** Closes the page once its work is done, unless the user has left it meanwhile. */
export function useLeavePage() {
  const { key } = usePage()
  return () => {
    if (pageStack.top()?.key === key) backOrHome()
  }
}
