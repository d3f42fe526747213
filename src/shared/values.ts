/**
 * Narrows values of unknown type to shapes that the rest of the code can rely on. The key checks
 * build on one another: exact keys are required keys without optional ones, and those rest on the
 * test for foreign keys, which first asks for a plain object. The two time guards share one
 * pattern, the stricter one adding a limit on the fraction.
 */
export type PlainObject = Record<string, unknown>

/**
 * Rules out just null, lists and what isn't an object, so an instance of a class such as Date or
 * Map passes too.
 */
export function isPlainObject(value: unknown): value is PlainObject {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

export function asPlainObject(value: unknown): PlainObject | null {
  return isPlainObject(value) ? value : null
}

/** A plain object with every required key and none outside required and optional together. */
export function hasKeys<K extends string, O extends string = never>(
  value: unknown,
  required: readonly K[],
  optional: readonly O[] = [],
): value is Record<K, unknown> & Partial<Record<O, unknown>> {
  // The first half finds foreign keys, the second missing ones: with a and b required and c
  // optional, { a, c } passes the first and fails the second. A key whose value is undefined
  // counts as present.
  return hasKeysWithin(value, [...required, ...optional]) && required.every(key => Object.hasOwn(value, key))
}

export function hasExactKeys<K extends string>(
  value: unknown,
  keys: readonly K[],
): value is Record<K, unknown> {
  return hasKeys(value, keys)
}

export function hasKeysWithin<K extends string>(
  value: unknown,
  keys: readonly K[],
): value is Partial<Record<K, unknown>> {
  // An empty object passes, since there is no key to object to.
  return isPlainObject(value) && Object.keys(value).every(key => isOneOf(keys, key))
}

export function isOneOf<T>(list: readonly T[], value: unknown): value is T {
  return list.includes(value as T)
}

export function isNonBlankString(value: unknown): value is string {
  return typeof value === 'string' && value.trim() !== ''
}

/** Counts the untrimmed length, in UTF-16 code units. */
export function isBoundedText(value: unknown, max: number): value is string {
  return isNonBlankString(value) && value.length <= max
}

export function isStringMap(value: unknown): value is Record<string, string> {
  if (!isPlainObject(value)) return false
  const entries = Object.values(value)
  // The length test is needed because every() is true for an empty list.
  return entries.length > 0 && entries.every(entry => typeof entry === 'string')
}

export function isPositiveIntegerText(value: unknown): value is string {
  // The number of digits has no limit, so a long text may lose precision when turned into a
  // number.
  return typeof value === 'string' && /^[1-9][0-9]*$/.test(value)
}

export function isNonNegativeIntegerText(value: unknown): value is string {
  return value === '0' || isPositiveIntegerText(value)
}

export function isFiniteNumber(value: unknown): value is number {
  return Number.isFinite(value)
}

export function isCount(value: unknown): value is number {
  // Text, fractions, NaN and infinities already fail the first test, so Number() converts nothing
  // and merely satisfies the type checker.
  return Number.isSafeInteger(value) && Number(value) >= 0
}

export function isPositiveCount(value: unknown): value is number {
  return isCount(value) && value > 0
}

/** A time with a zone and at most three fraction digits. */
export function isIsoTime(value: unknown): value is string {
  return isIsoTimestamp(value) && !/\.[0-9]{4}/.test(value)
}

export const isTimeOrNull = (value: unknown): value is string | null => value === null || isIsoTime(value)

/**
 * Groups 1 to 6 are the date and time, 7 and 8 the zone's hours and minutes. With "Z" the last two
 * stay undefined and are later read as 0.
 */
const ISO_TIMESTAMP =
  /^([0-9]{4})-([0-9]{2})-([0-9]{2})T([0-9]{2}):([0-9]{2}):([0-9]{2})(?:\.[0-9]+)?(?:Z|[+-]([0-9]{2}):([0-9]{2}))$/

/** A time with a zone and any number of fraction digits. */
export function isIsoTimestamp(value: unknown): value is string {
  const fields = typeof value === 'string' ? ISO_TIMESTAMP.exec(value) : null
  if (!fields) return false
  const [year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, zoneHour = 0, zoneMinute = 0] =
    fields.slice(1).map(text => Number(text ?? 0))
  // Date.UTC counts months from 0, so the month counted from 1 names the following one, and its
  // day 0 is the last day of the month meant: 2026 and 2 give 28.
  const isDay =
    month >= 1 && month <= 12 && day >= 1 && day <= new Date(Date.UTC(year, month, 0)).getUTCDate()
  const isTime = hour <= 23 && minute <= 59 && second <= 59
  return isDay && isTime && zoneHour <= 23 && zoneMinute <= 59
}

export function pad2(value: number): string {
  return String(value).padStart(2, '0')
}
