import { clock } from './clock.ts'

/** Digits and lower-case letters without i, l, o and u. */
export const CLIENT_ID_ALPHABET = '0123456789abcdefghjkmnpqrstvwxyz'

const TIME_CHARACTERS = 10
const RANDOM_CHARACTERS = 16

/** A new id of 26 characters; ids made later sort after earlier ones. */
export function newClientId(now = clock.now()): string {
  let time = Math.max(0, Math.floor(now))
  let id = ''
  for (let i = 0; i < TIME_CHARACTERS; i++) {
    id = CLIENT_ID_ALPHABET.charAt(time % 32) + id
    time = Math.floor(time / 32)
  }
  for (const byte of crypto.getRandomValues(new Uint8Array(RANDOM_CHARACTERS))) {
    id += CLIENT_ID_ALPHABET.charAt(byte % 32)
  }
  return id
}
