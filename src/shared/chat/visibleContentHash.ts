import { sha256Hex } from '../sha256.ts'

export const COMMIT_HASH_SCHEMA_VERSION = 3

export interface Citation {
  n: number
  label: string
}

/** The digest that client and chat service compare before a streamed reply counts as confirmed. */
export function visibleContentHash(
  texts: readonly string[],
  citations: readonly Citation[] = [],
  blockDigests: readonly string[] = [],
): string {
  const sources = citations.toSorted((a, b) => a.n - b.n).map(({ n, label }) => `[${n},${jsonText(label)}]`)
  const blocks = blockDigests.toSorted().map(jsonText)
  return sha256Hex(
    `{"v":${COMMIT_HASH_SCHEMA_VERSION},"text":${jsonText(texts.join(''))},"citations":[${sources}],"blocks":[${blocks}]}`,
  )
}

/** `JSON.stringify` would escape a lone surrogate, which the service writes as itself. */
function jsonText(text: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: control characters are what JSON escapes
  return `"${text.replace(/["\\\u0000-\u001f]/g, character => JSON.stringify(character).slice(1, -1))}"`
}
