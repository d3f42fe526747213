/*
 * Checks what a manifest must hold to be read, where its address may point and what its signature
 * covers. One published manifest is the base: the parsing cases change some of its fields and
 * compare the outcome. For the signature, a fresh key pair signs the parsed form once before the
 * tests, which share the signed manifest and the public key.
 */
import { beforeAll, expect, test } from 'vitest'
import {
  type OtaManifest,
  otaManifestSigningText,
  parseOtaManifest,
  verifyOtaManifestSignature,
} from './otaManifest.ts'
import { validateOtaManifestUrl } from './staticAssetUrl.ts'

const sha256 = 'ab'.repeat(32)
const published = {
  schemaVersion: 1,
  version: sha256,
  sourceRevision: 'cd'.repeat(20),
  url: `https://127.0.0.1/app/bundles/${sha256}.zip`,
  sha256,
  minNativeBuild: 7,
  channel: 'dev',
  buildTarget: 'android_app',
  rolloutPercent: 100,
  releaseSequence: 3,
  signatureAlgorithm: 'RS256',
  signature: 'A'.repeat(512),
}
const parse = (changes: object) => parseOtaManifest({ ...published, ...changes }, 'dev', 'android_app')

test('a manifest is read in its normal form; unknown fields are left out', () => {
  const upperCase = { version: sha256.toUpperCase(), sourceRevision: 'CD'.repeat(20), notes: 'new' }
  expect(parse(upperCase)).toEqual(published)
})

// Each object breaks one rule alone. A signature of 343 characters is one too short, one of 1025
// one too long.
test.each([
  { version: 'ef'.repeat(32) },
  { sourceRevision: 'cd' },
  { rolloutPercent: 50 },
  { releaseSequence: 0 },
  { minNativeBuild: -1 },
  { channel: 'prod' },
  { buildTarget: 'ios_app' },
  { url: `${published.url}?v=1` },
  { url: published.url.replace('127.0.0.1', '127.0.0.1:8443') },
  { url: published.url.replace('127.0.0.1', 'static.example') },
  { url: published.url.replace('https', 'http') },
  { signature: 'A'.repeat(343) },
  { signature: 'A'.repeat(1025) },
  { signature: '-'.repeat(512) },
])('a manifest with %o is refused', changes => {
  expect(parse(changes)).toBeNull()
})

test('only test builds take manifests from this machine', () => {
  const address = 'http://localhost:4000/app/manifests/web-manifest-android.json'
  expect(validateOtaManifestUrl(address, 'dev', 'android_app')).toBeNull()
  expect(validateOtaManifestUrl(` ${address} `, 'dev', 'android_app', true)).toBe(address)
  // The path is the Android one, so the permission for local tests doesn't help another target.
  expect(validateOtaManifestUrl(address, 'dev', 'ios_app', true)).toBeNull()
})

const algorithm = { name: 'RSASSA-PKCS1-v1_5', hash: 'SHA-256' }
let signed: OtaManifest
let publicKey: string

const base64 = (bytes: ArrayBuffer) => btoa(String.fromCharCode(...new Uint8Array(bytes)))

beforeAll(async () => {
  const keys = await crypto.subtle.generateKey(
    { ...algorithm, modulusLength: 2048, publicExponent: new Uint8Array([1, 0, 1]) },
    true,
    ['sign', 'verify'],
  )
  const manifest = parse({}) as OtaManifest
  // Signs the text of the parsed manifest, because the verifier builds its text from the same
  // form.
  const text = new TextEncoder().encode(otaManifestSigningText(manifest))
  signed = { ...manifest, signature: base64(await crypto.subtle.sign(algorithm, keys.privateKey, text)) }
  const spki = base64(await crypto.subtle.exportKey('spki', keys.publicKey))
  publicKey = `-----BEGIN PUBLIC KEY-----\n${spki.replace(/.{64}/g, '$&\n')}\n-----END PUBLIC KEY-----\n`
})

test('the signature covers every field, and needs its own key', async () => {
  expect(await verifyOtaManifestSignature(signed, publicKey)).toBe(true)
  expect(await verifyOtaManifestSignature({ ...signed, releaseSequence: 4 }, publicKey)).toBe(false)
  expect(await verifyOtaManifestSignature(signed, '')).toBe(false)
  // Without its blank this is "nokey": five characters, which atob refuses. The error has to come
  // out as false.
  expect(await verifyOtaManifestSignature(signed, 'no key')).toBe(false)
})
