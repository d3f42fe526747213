import { generateKeyPair, type KeyObject, sign } from 'node:crypto'
import { promisify } from 'node:util'

export interface UpdateKey {
  /** SPKI, base64: what the build settings take as the update key. */
  publicKey: string
  sign(text: string): string
}

/** A key pair for this run only; nothing that a release trusts. */
export async function createUpdateKey(): Promise<UpdateKey> {
  const pair = await promisify(generateKeyPair)('rsa', { modulusLength: 2048 })
  const privateKey: KeyObject = pair.privateKey
  return {
    publicKey: pair.publicKey.export({ type: 'spki', format: 'der' }).toString('base64'),
    sign: text => sign('sha256', Buffer.from(text), privateKey).toString('base64'),
  }
}
