/** The same set when it holds all values already; else a new one, so that subscribers see the change. */
export function addToSet<T>(set: ReadonlySet<T>, values: Iterable<T>): ReadonlySet<T> {
  const grown = new Set(set)
  for (const value of values) grown.add(value)
  return grown.size === set.size ? set : grown
}
