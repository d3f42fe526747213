import { routeNavigator } from '@/platform/routeNavigator.ts'

export function replaceRoute(path: string, params?: Readonly<Record<string, string>>) {
  routeNavigator.replace(path, params)
}

/** Opens the bare page of a URL. */
export function replaceToPagePath(url: string) {
  routeNavigator.replace(url.replace(/\?.*$/s, ''))
}
