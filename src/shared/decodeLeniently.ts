/** Text from an address, decoded; what can't be decoded stays as it is. */
export function decodeLeniently(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** A page path from a link, which may still be encoded. Decoding a plain one would damage its query. */
export const decodePagePath = (text: string) => (text.startsWith('/pages/') ? text : decodeLeniently(text))
