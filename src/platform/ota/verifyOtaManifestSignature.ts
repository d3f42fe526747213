import { type OtaManifest, otaManifestSigningText } from './otaManifest.ts'

const ALGORITHM = { name: 'RSASSA-PKCS1-v1_5', hash: 'SHA-256' }

/** Whether the holder of our private key signed this manifest. Whatever can't be checked counts as forged. */
export async function verifyOtaManifestSignature(
  manifest: OtaManifest,
  publicKeyPem: string,
): Promise<boolean> {
  const keyText = publicKeyPem.replace(/-----[^-]+-----|\s/g, '')
  if (!keyText) return false
  try {
    const key = await crypto.subtle.importKey('spki', bytesOf(keyText), ALGORITHM, false, ['verify'])
    const text = new TextEncoder().encode(otaManifestSigningText(manifest))
    return await crypto.subtle.verify(ALGORITHM, key, bytesOf(manifest.signature), text)
  } catch {
    return false
  }
}

const bytesOf = (base64: string) => Uint8Array.from(atob(base64), character => character.charCodeAt(0))
