/** The same list when it already holds the value, so that an update with it changes nothing. */
export function appendUnique<T>(list: readonly T[] | undefined, value: T): readonly T[] {
  if (!list) return [value]
  return list.includes(value) ? list : [...list, value]
}

export function removeValue<T>(list: readonly T[] | undefined, value: T): readonly T[] {
  return (list ?? []).filter(entry => entry !== value)
}

/** The same list when every entry stays. */
export function keepWhere<T>(list: readonly T[], keep: (entry: T) => boolean): readonly T[] {
  return list.every(keep) ? list : list.filter(keep)
}

/** The same list when no entry changes. */
export function changeEach<T>(list: readonly T[], change: (entry: T) => T): readonly T[] {
  const changed = list.map(change)
  return changed.every((entry, i) => entry === list[i]) ? list : changed
}
