import { asPlainObject, isFiniteNumber, isNonBlankString, isPlainObject, type PlainObject } from './values.ts'

/** Readers for answers that are to be shown even where the server left something out. */
export const textOf = (value: unknown): string => optionalText(value) ?? ''

export const optionalText = (value: unknown): string | undefined =>
  typeof value === 'string' ? value : undefined

/** A blank text counts as none. */
export const wordsOf = (value: unknown): string => (isNonBlankString(value) ? value : '')

/** A text without the white space around it; nothing for a blank one or another value. */
export const trimmedText = (value: unknown): string | undefined =>
  typeof value === 'string' ? value.trim() || undefined : undefined

/** Numbers may come as text. */
export function numberOf(value: unknown): number | undefined {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value
  return isFiniteNumber(number) ? number : undefined
}

export const textsOf = (value: unknown): string[] =>
  Array.isArray(value) ? value.filter(entry => typeof entry === 'string') : []

export const recordsOf = (value: unknown): PlainObject[] =>
  Array.isArray(value) ? value.filter(isPlainObject) : []

/** What the server should have sent as a list of such objects, without whatever is none. */
export const entriesOf = <T extends object>(list: readonly T[] | undefined) =>
  recordsOf(list) as unknown[] as T[]

/** The named texts of an object, whether or not it is one. */
export const textFields = <K extends string>(value: unknown, keys: readonly K[]) =>
  fieldsOf(value, keys, textOf)

/** The named texts of an object; null where one is missing or blank. */
export function wholeTexts<K extends string>(value: unknown, keys: readonly K[]): Record<K, string> | null {
  const texts = textFields(value, keys)
  return Object.values(texts).every(isNonBlankString) ? texts : null
}

export const textLists = <K extends string>(value: unknown, keys: readonly K[]) =>
  fieldsOf(value, keys, textsOf)

function fieldsOf<K extends string, V>(value: unknown, keys: readonly K[], read: (field: unknown) => V) {
  const fields = asPlainObject(value)
  return Object.fromEntries(keys.map(key => [key, read(fields?.[key])])) as Record<K, V>
}
