import { isCount, isPlainObject } from '@/shared/values.ts'

/** What one entry of the browser's history remembers: every page that was open, and where it stands. */
export interface HistoryEntry {
  /** The number of entries below it that belong to the app. */
  position: number
  pages: readonly { key: string; fullPath: string }[]
}

export function historyEntry(position: number, pages: HistoryEntry['pages']): HistoryEntry {
  return { position, pages: pages.map(({ key, fullPath }) => ({ key, fullPath })) }
}

/** Null for an entry that the page stack didn't write. */
export function parseHistoryEntry(state: unknown): HistoryEntry | null {
  if (!isPlainObject(state) || !isCount(state.position) || !Array.isArray(state.pages)) return null
  const pages = state.pages.filter(
    page => isPlainObject(page) && typeof page.key === 'string' && typeof page.fullPath === 'string',
  )
  return pages.length > 0 ? { position: state.position, pages } : null
}
