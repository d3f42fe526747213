import type { ComponentType } from 'react'
import type { PageRoute } from './PageRoute.ts'

const loadedPages = new WeakMap<PageRoute, ComponentType>()

/** The component of a page whose code has arrived. */
export const loadedPage = (route: PageRoute) => loadedPages.get(route)

export async function loadPage(route: PageRoute): Promise<ComponentType> {
  const { default: Page } = await route.load()
  loadedPages.set(route, Page)
  return Page
}
