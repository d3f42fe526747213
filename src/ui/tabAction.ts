/*
 * Lists the tabs and turns a tap on one into a push, a switch or nothing.
 */
import { ASK_PAGE_PATH, CHAT_PAGE_PATH, HOME_PAGE_PATH } from '@/shared/pagePaths.ts'

export const TAB_ITEMS = [
  { key: 'home', label: '首页', icon: 'house', path: HOME_PAGE_PATH },
  { key: 'mingtu', label: '明途', icon: 'message-circle', path: CHAT_PAGE_PATH },
  { key: 'ask', label: '问事', icon: 'compass', path: ASK_PAGE_PATH },
] as const

export type TabKey = (typeof TAB_ITEMS)[number]['key']

export type TabAction =
  | { action: 'push'; path: string; params: { prevTab: TabKey } }
  | { action: 'switchTab'; tab: TabKey; path: string }
  | { action: 'none' }

const TAB_PATHS = { home: HOME_PAGE_PATH, ask: ASK_PAGE_PATH }

/** The chat opens above the current tab; the other tabs take its place. */
export function tabAction(current: TabKey, target: TabKey): TabAction {
  // Comes before the comparison with `current`, so `mingtu` gives a push even from `mingtu`. It
  // also narrows `target` to the two keys that `TAB_PATHS` has.
  if (target === 'mingtu') return { action: 'push', path: CHAT_PAGE_PATH, params: { prevTab: current } }
  if (target === current) return { action: 'none' }
  return { action: 'switchTab', tab: target, path: TAB_PATHS[target] }
}
