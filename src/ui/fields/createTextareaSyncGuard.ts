/**
 * Knows what a field shows, so that a text the page sets is told from the echo of what the user typed: writing the
 * echo back would disturb the caret and a running input method.
 */
export function createTextareaSyncGuard() {
  let shownValue = ''
  let isResyncing = false

  return {
    /** False for an input event that the field's own update caused; nobody needs to hear of it. */
    noteUserInput(text: string): boolean {
      if (isResyncing) return false
      shownValue = text
      return true
    },
    shouldResync: (value: string, composing: boolean): boolean => !composing && value !== shownValue,
    resync(value: string, apply: () => void): void {
      isResyncing = true
      try {
        apply()
      } finally {
        isResyncing = false
        shownValue = value
      }
    },
  }
}
