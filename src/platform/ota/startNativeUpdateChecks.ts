/*
 * Connects the native update checker to the phone's shell, the published manifest and the caller's
 * callbacks. Starting it runs one check at once and another at each return to the app, all through
 * the same checker.
 */
import { settings } from '@config/settings.ts'
import { currentNativePlatform } from '../shell/currentNativePlatform.ts'
import { nativeShell } from '../shell/nativeShell.ts'
import { createNativeUpdateChecker } from './createNativeUpdateChecker.ts'
import type { NativeUpdateNotice } from './nativeManifest.ts'
import { fetchManifest } from './updateCheckRules.ts'

export function createAppNativeUpdateChecker(
  onNotice: (notice: NativeUpdateNotice) => void,
  onGateLifted?: () => void,
) {
  // Its methods are handed on as bare functions, which works because none of them relies on its
  // object.
  const { preferences } = nativeShell
  return createNativeUpdateChecker({
    manifestUrl: `${settings.staticHost}/app/manifests/native-manifest.json`,
    getNativeInfo: async () => ({ build: await nativeShell.getBuild(), platform: currentNativePlatform() }),
    getPreference: preferences.get,
    setPreference: preferences.set,
    removePreference: preferences.remove,
    requestManifest: fetchManifest('native update manifest'),
    onNotice,
    onGateLifted,
  })
}

/** Compares the installed app with the published ones now and at each return to the app. */
export function startNativeUpdateChecks(
  onNotice: (notice: NativeUpdateNotice) => void,
  onGateLifted?: () => void,
) {
  const checker = createAppNativeUpdateChecker(onNotice, onGateLifted)
  void checker.check()
  // Stopping ends the listening for returns; a check already under way isn't aborted by it.
  return { stop: nativeShell.onAppResume(() => void checker.check()) }
}
