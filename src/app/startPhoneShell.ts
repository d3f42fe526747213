import { warmAppInfo } from '@/platform/launch/warmAppInfo.ts'
import { startWebBundleOtaChecks } from '@/platform/ota/startWebBundleOtaChecks.ts'
import { probeShellAppPay } from '@/platform/wechat/appPayAvailability.ts'
import { registerBackButtonHandler } from './backButton.ts'
import { mountNativeUpdateOverlay } from './NativeUpdateOverlay.tsx'

/** What only concerns the installed app: its back button, WeChat, new pages and new versions of itself. */
export function startPhoneShell() {
  void warmAppInfo()
  void registerBackButtonHandler()
  void probeShellAppPay()
  const pageUpdates = startWebBundleOtaChecks()
  const overlay = mountNativeUpdateOverlay()
  return {
    stop() {
      pageUpdates.stop()
      overlay.stop()
    },
  }
}
