/** At most `limit` characters for a share cover; a longer text ends in "…". */
export function capCoverText(text: string | null | undefined, limit: number): string {
  const characters = Array.from((text ?? '').trim())
  if (limit <= 0) return ''
  if (characters.length <= limit) return characters.join('')
  return `${characters.slice(0, Math.max(1, limit - 1)).join('')}…`
}
