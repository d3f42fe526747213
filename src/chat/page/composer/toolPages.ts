/**
 * Splits a list into pages and keeps a page index within them; nine tools make a page of eight and
 * one of one.
 */
export const TOOLS_PAGE_SIZE = 8

export function chunkPages<T>(items: readonly T[], pageSize = TOOLS_PAGE_SIZE): T[][] {
  // A size of 0 or less can't divide the list, so the default replaces it.
  const size = pageSize < 1 ? TOOLS_PAGE_SIZE : pageSize
  return Array.from({ length: Math.ceil(items.length / size) }, (_, i) =>
    items.slice(i * size, (i + 1) * size),
  )
}

export const hasMultiplePages = (pages: readonly unknown[]) => pages.length > 1

export function clampPageIndex(index: number, pageCount: number): number {
  // The outer `max` comes last because without pages the upper bound is -1.
  return Math.max(0, Math.min(Math.trunc(index), pageCount - 1))
}
