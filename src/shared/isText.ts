/** A text of at least one character; blanks count. */
export function isText(value: unknown): value is string {
  return typeof value === 'string' && value !== ''
}
