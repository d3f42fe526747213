import { pageStack } from '@/pagestack/pageStack.ts'
import { CHAT_PAGE_PATH, LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'

/** Where to come back to after a login: the page on top, unless it is the login page itself. */
export function currentAuthRedirectPath(fallback: string = CHAT_PAGE_PATH): string {
  const page = pageStack.top()
  if (!page) return fallback
  const path = pathWithQuery(page)
  return path.startsWith('/pages/') && !path.startsWith(LOGIN_PAGE_PATH) ? path : fallback
}

interface StackPage {
  path: string
  fullPath: string
  query: Readonly<Record<string, string | null | undefined>>
}

function pathWithQuery({ path, fullPath, query }: StackPage): string {
  const recorded = fullPath || path
  const url = recorded.startsWith('/') ? recorded : `/${recorded}`
  if (url.includes('?')) return url
  const pairs = Object.entries(query).flatMap(([name, value]) =>
    value == null ? [] : [`${encodeURIComponent(name)}=${encodeURIComponent(value)}`],
  )
  return pairs.length > 0 ? `${url}?${pairs.join('&')}` : url
}
