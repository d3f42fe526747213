/** A word for programs, such as "friend" or "2026-05-03". */
const MACHINE_WORD = /^[!-~]+$/

/** What a report says to its reader, in the order in which it was sent, however deep it lies. */
export function collectBodyStrings(value: unknown, limit = 400): string[] {
  const texts: string[] = []
  const visit = (part: unknown) => {
    if (texts.length >= limit) return
    if (typeof part === 'object' && part !== null) return Object.values(part).forEach(visit)
    const text = typeof part === 'string' ? part.trim() : ''
    if (text && !MACHINE_WORD.test(text)) texts.push(text)
  }
  visit(value)
  return texts
}
