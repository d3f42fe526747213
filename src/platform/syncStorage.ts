/** The browser's storage, for what must be written before the next line runs. Null where it is forbidden. */
export function syncStorage(): Storage | null {
  try {
    return localStorage
  } catch {
    return null
  }
}
