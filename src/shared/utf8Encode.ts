/**
 * UTF-8 bytes of a text. A lone surrogate becomes three bytes of its own value, as the chat service
 * writes it, where `TextEncoder` would put a replacement character.
 */
export function utf8Encode(text: string): Uint8Array {
  const bytes: number[] = []
  for (let i = 0; i < text.length; i++) {
    const code = text.codePointAt(i) ?? 0
    if (code < 0x80) bytes.push(code)
    else if (code < 0x800) bytes.push(0xc0 | (code >> 6), continuation(code, 0))
    else if (code < 0x10000) bytes.push(0xe0 | (code >> 12), continuation(code, 6), continuation(code, 0))
    else {
      bytes.push(0xf0 | (code >> 18), continuation(code, 12), continuation(code, 6), continuation(code, 0))
      i++
    }
  }
  return Uint8Array.from(bytes)
}

const continuation = (code: number, shift: number) => 0x80 | ((code >> shift) & 0x3f)
