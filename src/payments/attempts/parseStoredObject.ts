/**
 * Parses stored JSON of whatever type; absent, empty or malformed text gives null.
 */
export function parseStoredObject(text: string | null): unknown {
  try {
    return text ? JSON.parse(text) : null
  } catch {
    return null
  }
}
