import { pageStack } from '@/pagestack/pageStack.ts'

type RouteParams = Readonly<Record<string, string | number | boolean>>

export interface RouteNavigator {
  push(path: string, params?: RouteParams): void
  replace(path: string, params?: RouteParams): void
  back(delta?: number): void
  reLaunch(path: string, params?: RouteParams): void
}

/** Opens and closes pages. Nobody waits for it, and nobody is told when a page can't be opened. */
export const routeNavigator: RouteNavigator = {
  push: (path, params) => attempt(() => pageStack.push(routeUrl(path, params))),
  replace: (path, params) => attempt(() => pageStack.replace(routeUrl(path, params))),
  back: (delta = 1) => attempt(() => pageStack.back(delta)),
  reLaunch: (path, params) => attempt(() => pageStack.reLaunch(routeUrl(path, params))),
}

function attempt(navigate: () => void) {
  try {
    navigate()
  } catch {
    // A page that can't be opened leaves the user where they are.
  }
}

function routeUrl(path: string, params: RouteParams = {}): string {
  const query = new URLSearchParams(
    Object.entries(params).map(([name, value]) => [name, String(value)]),
  ).toString()
  if (!query) return path
  return `${path}${path.includes('?') ? '&' : '?'}${query}`
}
