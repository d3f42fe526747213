/** Null for a stored text that is missing or damaged. */
export function parseStoredJson(text: string | null): unknown {
  try {
    return text ? JSON.parse(text) : null
  } catch {
    return null
  }
}
