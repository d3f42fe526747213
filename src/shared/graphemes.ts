/** The first `max` code points of a text; a character outside the basic plane counts once and is never split. */
export function truncateCodePoints(text: string | null | undefined, max?: number): string {
  if (!text) return ''
  if (max === undefined || text.length <= max) return text
  return Array.from(text).slice(0, max).join('')
}
