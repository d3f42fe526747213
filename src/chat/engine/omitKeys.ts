/** The same table when it holds none of the keys. */
export function omitKeys<T>(
  table: Readonly<Record<string, T>>,
  keys: Iterable<string>,
): Readonly<Record<string, T>> {
  const omitted = new Set(keys)
  const entries = Object.entries(table)
  const kept = entries.filter(([key]) => !omitted.has(key))
  return kept.length === entries.length ? table : Object.fromEntries(kept)
}
