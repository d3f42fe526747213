/**
 * Takes an Error's own message; other values go through String, so null becomes "null".
 */
export function errorMessageOf(value: unknown): string {
  return value instanceof Error ? value.message : String(value)
}
