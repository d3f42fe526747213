type Query = Record<string, string>

const whole = (text: string | undefined, fallback: number) => {
  const value = Number(text)
  return Number.isInteger(value) && value > 0 ? value : fallback
}

/** `?page&pageSize`; without a page the whole list. */
export function numberedPage<T>(all: readonly T[], query: Query) {
  if (!query.page) return { items: [...all], total: all.length }
  const size = whole(query.pageSize, 20)
  const start = (whole(query.page, 1) - 1) * size
  return { items: all.slice(start, start + size), total: all.length }
}

/** `?cursor&limit`; the cursor is the place where the next page begins. */
export function cursorPage<T>(all: readonly T[], query: Query) {
  const start = whole(query.cursor, 0)
  const end = start + whole(query.limit, 20)
  return { items: all.slice(start, end), nextCursor: end < all.length ? String(end) : null }
}
