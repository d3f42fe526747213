import { createContext, useContext } from 'react'
import type { StackPage } from './createPageStack.ts'

export const PageContext = createContext<StackPage | null>(null)

/** The open page that the component belongs to. Its `key` names it wherever a page must be told apart. */
export function usePage(): StackPage {
  const page = useContext(PageContext)
  if (!page) throw new Error('Only components inside a page of the stack can ask for their page')
  return page
}
