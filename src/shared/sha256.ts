/*
 * Computes SHA-256 synchronously. The input is padded to 64-byte blocks, and each block is mixed
 * into a state of eight words, which is written out at the end as the 32-byte digest. Blocks must
 * go in order, as each one starts from the state that the last one left.
 */
import { hexText } from './hexText.ts'
import { utf8Encode } from './utf8Encode.ts'

/** SHA-256 of bytes, or of a text in UTF-8, as lower-case hex. The browser's own digest is asynchronous. */
export function sha256Hex(input: string | Uint8Array): string {
  return hexText(sha256(input))
}

export function sha256(input: string | Uint8Array): Uint8Array {
  const message = padded(typeof input === 'string' ? utf8Encode(input) : input)
  // A copy, because compress writes into it: the shared table would otherwise carry one call's
  // result into the next.
  const state = INITIAL_STATE.slice()
  const schedule = new Uint32Array(64)
  for (let offset = 0; offset < message.byteLength; offset += 64) {
    // getUint32 reads big-endian by default, as SHA-256 requires. Only the first 16 words come
    // from the block; compress derives the other 48.
    for (let i = 0; i < 16; i++) schedule[i] = message.getUint32(offset + i * 4)
    compress(state, schedule)
  }
  const digest = new DataView(new ArrayBuffer(32))
  state.forEach((word, i) => {
    digest.setUint32(i * 4, word)
  })
  return new Uint8Array(digest.buffer)
}

/** The message, a one bit, zeros, and the length in bits: a whole number of 64-byte blocks. */
function padded(bytes: Uint8Array): DataView {
  // Nine extra bytes hold the 0x80 mark and the length: 55 bytes still fit one block, 56 come to
  // 65 and take two.
  const blocks = new Uint8Array(Math.ceil((bytes.length + 9) / 64) * 64)
  blocks.set(bytes)
  blocks[bytes.length] = 0x80
  const view = new DataView(blocks.buffer)
  // The upper half of the 64-bit length: bytes * 8 / 2 ** 32. The lower half below wraps to 32
  // bits when stored.
  view.setUint32(blocks.length - 8, Math.floor(bytes.length / 2 ** 29))
  view.setUint32(blocks.length - 4, bytes.length * 8)
  return view
}

function compress(state: Uint32Array, w: Uint32Array) {
  for (let i = 16; i < 64; i++) {
    const w2 = at(w, i - 2)
    const w15 = at(w, i - 15)
    const s0 = rotate(w15, 7) ^ rotate(w15, 18) ^ (w15 >>> 3)
    const s1 = rotate(w2, 17) ^ rotate(w2, 19) ^ (w2 >>> 10)
    // The sum may pass 32 bits; storing it in a Uint32Array wraps it as the algorithm needs.
    w[i] = at(w, i - 16) + s0 + at(w, i - 7) + s1
  }
  let [a = 0, b = 0, c = 0, d = 0, e = 0, f = 0, g = 0, h = 0] = state
  for (let i = 0; i < 64; i++) {
    const s1 = rotate(e, 6) ^ rotate(e, 11) ^ rotate(e, 25)
    const t1 = (h + s1 + ((e & f) ^ (~e & g)) + at(ROUND_CONSTANTS, i) + at(w, i)) | 0
    const s0 = rotate(a, 2) ^ rotate(a, 13) ^ rotate(a, 22)
    const t2 = (s0 + ((a & b) ^ (a & c) ^ (b & c))) | 0
    h = g
    g = f
    f = e
    e = (d + t1) | 0
    d = c
    c = b
    b = a
    a = (t1 + t2) | 0
  }
  // Adds to the state from before this block instead of replacing it.
  for (const [i, word] of [a, b, c, d, e, f, g, h].entries()) state[i] = at(state, i) + word
}

const at = (words: Uint32Array, i: number) => words[i] ?? 0
const rotate = (word: number, by: number) => (word >>> by) | (word << (32 - by))

function firstPrimes(count: number): number[] {
  const primes: number[] = []
  for (let n = 2; primes.length < count; n++) if (primes.every(prime => n % prime)) primes.push(n)
  return primes
}

// The standard takes both tables from the first 32 bits behind the point of these roots.
const fraction = (root: number) => Math.floor((root % 1) * 2 ** 32)
/**
 * For the prime 2 the root is 1.41421356…, and its fraction times 2 ** 32 gives 0x6a09e667.
 */
const INITIAL_STATE = Uint32Array.from(firstPrimes(8), prime => fraction(Math.sqrt(prime)))
const ROUND_CONSTANTS = Uint32Array.from(firstPrimes(64), prime => fraction(Math.cbrt(prime)))
