import type { PlainObject } from '@/shared/values.ts'

/** The fields of a JSON text; none for a bare value. Raises on text that isn't JSON. */
export function parseJsonObject(text: string): PlainObject {
  const value: unknown = JSON.parse(text)
  return typeof value === 'object' && value !== null ? (value as PlainObject) : {}
}
