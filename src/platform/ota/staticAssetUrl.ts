/*
 * Decides which addresses the app may load its manifests and bundles from, and names the channels
 * and targets they are published for. An address must have exactly the expected path and lead to
 * the channel's own host or, where the caller permits it, to this machine.
 */
import { settings } from '@config/settings.ts'
import { parseUrl } from '@/shared/parseUrl.ts'
import { isOneOf } from '@/shared/values.ts'

/**
 * The type and the check at run time both follow from this list, so they can't drift apart.
 */
const RELEASE_CHANNELS = ['dev', 'stage', 'prod'] as const
export type ReleaseChannel = (typeof RELEASE_CHANNELS)[number]
export const isReleaseChannel = (value: unknown): value is ReleaseChannel => isOneOf(RELEASE_CHANNELS, value)

const BUILD_TARGETS = ['android_app', 'ios_app'] as const
export type BuildTarget = (typeof BUILD_TARGETS)[number]
export const isBuildTarget = (value: unknown): value is BuildTarget => isOneOf(BUILD_TARGETS, value)

export const isLocalTestHost = (hostname: string) => isOneOf(['127.0.0.1', 'localhost'], hostname)

export const OTA_MANIFEST_PATHS: Record<BuildTarget, string> = {
  android_app: '/app/manifests/web-manifest-android.json',
  ios_app: '/app/manifests/web-manifest-ios.json',
}

/** A build knows the host of its own channel and takes nothing from another. */
export const STATIC_HOST_BY_CHANNEL: Partial<Record<ReleaseChannel, string>> = {
  [settings.channel]: new URL(settings.staticHost).hostname,
}

/** The address in its normal form, or null when it leads elsewhere than to this file on the channel's host. */
export function validateStaticAssetUrl(
  text: string,
  expectedPath: string,
  channel: ReleaseChannel,
  allowLocalTest: boolean,
): string | null {
  const url = parseUrl(text.trim())
  if (!url || url.pathname !== expectedPath || url.search || url.hash) return null
  // The parser drops the default port, so ":443" passes and ":8443" doesn't. A channel without a
  // known host gives undefined, which equals no hostname.
  const isChannelHost =
    url.protocol === 'https:' && url.port === '' && url.hostname === STATIC_HOST_BY_CHANNEL[channel]
  const isLocalTest =
    allowLocalTest && isOneOf(['http:', 'https:'], url.protocol) && isLocalTestHost(url.hostname)
  return isChannelHost || isLocalTest ? url.href : null
}

export const validateOtaManifestUrl = (
  text: string,
  channel: ReleaseChannel,
  buildTarget: BuildTarget,
  allowLocalTest = false,
) => validateStaticAssetUrl(text, OTA_MANIFEST_PATHS[buildTarget], channel, allowLocalTest)
