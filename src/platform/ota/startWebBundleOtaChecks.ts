/*
 * Connects the checker for new pages to the shell's bundles, the build's settings and the
 * signature check. Starting it first confirms the running pages, then checks at once and at each
 * return to the app, provided that a key and a valid manifest address are configured.
 */
import { settings } from '@config/settings.ts'
import { nativeShell } from '../shell/nativeShell.ts'
import { createNativeOtaChecker } from './createNativeOtaChecker.ts'
import { verifyOtaManifestSignature } from './otaManifest.ts'
import { OTA_MANIFEST_PATHS, validateOtaManifestUrl } from './staticAssetUrl.ts'
import { fetchManifest } from './updateCheckRules.ts'

const { channel, target, otaPublicKey } = settings
/**
 * The path begins with a slash, so the host must not end in one: "//app/manifests/…" would fail
 * the comparison of paths.
 */
const manifestUrl = settings.staticHost + OTA_MANIFEST_PATHS[target]
const allowLocalTest = !settings.isRelease

export const isOtaConfigured = () =>
  otaPublicKey !== '' && validateOtaManifestUrl(manifestUrl, channel, target, allowLocalTest) !== null

export function createAppNativeOtaChecker() {
  const { bundles, preferences } = nativeShell
  return createNativeOtaChecker({
    manifestUrl,
    channel,
    buildTarget: target,
    ownSequence: settings.releaseSequence,
    allowLocalTest,
    getNativeInfo: async () => ({ build: await nativeShell.getBuild() }),
    getPreference: preferences.get,
    setPreference: preferences.set,
    requestManifest: fetchManifest('native OTA manifest'),
    verifyManifestSignature: manifest => verifyOtaManifestSignature(manifest, otaPublicKey),
    getCurrentBundle: bundles.current,
    getNextBundle: bundles.next,
    // The next bundle is chosen before the running one is confirmed; if choosing fails, the
    // confirmation is skipped.
    async replaceStaleNextBundle(bundleId) {
      await bundles.setNext(bundleId)
      await bundles.confirmRunning()
    },
    downloadBundle: bundles.download,
    setNextBundle: bundles.setNext,
    takeFailedBundle: bundles.takeFailed,
  })
}

/** Looks for newer pages now and at each return to the app. They load at the next start: nothing restarts by itself. */
export function startWebBundleOtaChecks() {
  // Comes before the test of the configuration: the shell would return to the earlier bundle if
  // this one stayed silent, whether or not checks run.
  void nativeShell.bundles.confirmRunning().catch(() => {})
  if (!isOtaConfigured()) return { stop() {} }

  const checker = createAppNativeOtaChecker()
  void checker.check({ ignoreThrottle: true })
  return { stop: nativeShell.onAppResume(() => void checker.check()) }
}
