/*
 * Turns environment variables into the settings of one build, or stops the build with an error.
 * Two checks run before anything is read: first for required addresses that are missing, then for
 * addresses without a scheme. Each check gathers its names before it throws, so one run tells them
 * together. After that, small helpers trim the values and fill in defaults, while the channel and
 * the sequence go through parsers that throw on bad input.
 */
import type { BuildSettings } from './BuildSettings.ts'

type Environment = Readonly<Record<string, string | undefined>>

const ADDRESSES = {
  apiOrigin: 'TAVIK_API_ORIGIN',
  publicWebOrigin: 'TAVIK_WEB_ORIGIN',
  staticHost: 'TAVIK_STATIC_HOST',
} as const
/**
 * Kept out of ADDRESSES because it may be missing: it is checked for its scheme only when set, and
 * otherwise ends as an empty text.
 */
const ASSET_ADDRESS = 'TAVIK_ASSET_ORIGIN'

/** The settings of the Android shell's pages. A release needs its addresses from the environment. */
export function androidAppSettings(env: Environment, isRelease: boolean): BuildSettings {
  const missing = Object.values(ADDRESSES).filter(name => !env[name]?.trim())
  if (missing.length > 0) {
    throw new Error(`These addresses have no default; set them in the environment: ${missing.join(', ')}`)
  }
  // The phone's web view takes a bare host for a path of its own, and the app can't leave its first page.
  const incomplete = [...Object.values(ADDRESSES), ASSET_ADDRESS].filter(
    name => env[name]?.trim() && !/^https?:\/\//.test(env[name].trim()),
  )
  if (incomplete.length > 0) {
    throw new Error(`These addresses need http:// or https:// before them: ${incomplete.join(', ')}`)
  }
  // A variable of nothing but spaces counts as unset, hence || and not ??: a blank TAVIK_CHANNEL
  // gives "prod".
  const text = (name: string, fallback = '') => env[name]?.trim() || fallback
  const address = (name: string) => text(name).replace(/\/+$/, '')
  const storeProduct = (name: string) => ({
    h5Url: text(`${name}_URL`),
    storeAppId: text(`${name}_APP_ID`),
    storeProductId: text(`${name}_PRODUCT_ID`),
  })

  return {
    target: 'android_app',
    channel: isRelease ? channelOf(text('TAVIK_CHANNEL', 'prod')) : 'dev',
    isRelease,
    appVersion: text('TAVIK_APP_VERSION', '0.0.1'),
    clientPaymentVersion: text('TAVIK_CLIENT_PAYMENT_VERSION', '0.0.1'),
    releaseId: text('TAVIK_RELEASE_ID', 'dev'),
    apiOrigin: address(ADDRESSES.apiOrigin),
    publicWebOrigin: address(ADDRESSES.publicWebOrigin),
    staticHost: address(ADDRESSES.staticHost),
    assetOriginOverride: address(ASSET_ADDRESS),
    otaPublicKey: text('TAVIK_OTA_PUBLIC_KEY'),
    releaseSequence: sequenceOf(text('TAVIK_RELEASE_SEQUENCE', '0')),
    defaultInviteCode: text('TAVIK_DEFAULT_INVITE_CODE'),
    defaultShareCover: text('TAVIK_SHARE_COVER', 'share-cover.jpg'),
    supportEmail: text('TAVIK_SUPPORT_EMAIL'),
    companyName: text('TAVIK_COMPANY_NAME'),
    companyAddress: text('TAVIK_COMPANY_ADDRESS'),
    registrationRecord: text('TAVIK_REGISTRATION_RECORD'),
    registrationUrl: text('TAVIK_REGISTRATION_URL'),
    androidPackageUrl: text('TAVIK_ANDROID_PACKAGE_URL'),
    amuletStore: storeProduct('TAVIK_AMULET_STORE'),
    plaqueStore: storeProduct('TAVIK_PLAQUE_STORE'),
  }
}

function channelOf(value: string): BuildSettings['channel'] {
  if (value === 'dev' || value === 'stage' || value === 'prod') return value
  throw new Error(`TAVIK_CHANNEL must be dev, stage or prod, not "${value}"`)
}

function sequenceOf(value: string): number {
  // Number alone would read "1e3" as 1000, so only digits pass. "-1" becomes NaN and is refused
  // below, as is 99999999999999999, which is too large to be held exactly.
  const sequence = /^\d+$/.test(value) ? Number(value) : Number.NaN
  if (Number.isSafeInteger(sequence)) return sequence
  throw new Error(`TAVIK_RELEASE_SEQUENCE must be a whole number, not "${value}"`)
}
