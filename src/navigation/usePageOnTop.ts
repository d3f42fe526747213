import { useSyncExternalStore } from 'react'
import { usePage } from '@/pagestack/PageContext.ts'
import { pageStack } from '@/pagestack/pageStack.ts'

/** Whether no other page lies over this one, nor is about to. */
export function usePageOnTop(): boolean {
  const { key } = usePage()
  return useSyncExternalStore(pageStack.subscribe, () => pageStack.top()?.key === key)
}
