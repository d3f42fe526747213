import { isPlainObject, type PlainObject } from '@/shared/values.ts'

/** The names on the way to a field. */
export type FieldPath = string[]

/** The way to each field, also inside others. Where the entries of a list share a field, the first one's. */
export function fieldsOf(answer: unknown): Map<string, FieldPath> {
  const found = new Map<string, FieldPath>()
  function look(part: unknown, path: FieldPath, place: string) {
    if (!isPlainObject(part) && !Array.isArray(part)) return
    for (const [name, value] of Object.entries(part)) {
      // Blocks of a message stand in one list, but hold different things.
      const kind = isPlainObject(value) ? value.type : ''
      const inner = `${place}.${Array.isArray(part) ? kind : name}`
      if (!found.has(inner)) found.set(inner, [...path, name])
      look(value, [...path, name], inner)
    }
  }
  look(answer, [], '')
  return found
}

const LONG_LIST = 10

/** Of a long list the first entries are enough, and those with other fields; more only take time. */
export function shortened(value: unknown): unknown {
  if (Array.isArray(value)) {
    const kinds = value.map(entry => [...fieldsOf(entry).keys()].join())
    const isNeeded = (_: unknown, i: number) =>
      value.length <= LONG_LIST || i < 3 || kinds.indexOf(kinds[i] ?? '') === i
    return value.filter(isNeeded).map(shortened)
  }
  return isPlainObject(value)
    ? Object.fromEntries(Object.entries(value).map(([name, part]) => [name, shortened(part)]))
    : value
}

/** The answer with another value in one field; undefined leaves it out. */
export function withField(part: unknown, [name = '', ...inner]: FieldPath, value: null | undefined): unknown {
  const copy = (Array.isArray(part) ? [...part] : { ...Object(part) }) as PlainObject
  copy[name] = inner.length > 0 ? withField(copy[name], inner, value) : value
  return copy
}
