import type { PageRoute } from './PageRoute.ts'

export interface PageAddress {
  route: PageRoute
  path: string
  query: Readonly<Record<string, string>>
  /** The long path, with the query as it was given. */
  fullPath: string
}

export interface RouteTable {
  routes: readonly PageRoute[]
  /** The address to open in place of one that names no page. */
  notFound(url: string): string
}

/** Reads an address, whether it holds a page's short path or its long one. */
export function createAddressReader({ routes, notFound }: RouteTable) {
  const routeByPath = new Map(
    routes.flatMap(route => [route.path, route.shortPath ?? route.path].map(path => [path, route] as const)),
  )

  function find(url: string): PageAddress | null {
    const [, path = '', search = ''] = /^([^?#]*)\??([^#]*)/.exec(url) ?? []
    const route = routeByPath.get(path)
    if (!route) return null
    return {
      route,
      path: route.path,
      // Of a name that is given twice, the first counts.
      query: Object.fromEntries([...new URLSearchParams(search)].reverse()),
      fullPath: search ? `${route.path}?${search}` : route.path,
    }
  }

  return (url: string): PageAddress => {
    const address = find(url) ?? find(notFound(url))
    if (!address) throw new Error(`No page has the address ${url}`)
    return address
  }
}

/** What the address bar shows for a page. */
export function shownAddress({ route, path, fullPath }: PageAddress): string {
  return (route.shortPath ?? path) + fullPath.slice(path.length)
}
