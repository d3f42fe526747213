import { clearLegacyServiceWorkers } from '@/platform/launch/clearLegacyServiceWorkers.ts'
import { askForLlmDebug } from '@/state/askForLlmDebug.ts'
import { loadBrandFonts } from '@/ui/tokens/brandFonts.ts'
import { preloadDefaultAvatars } from '@/ui/tokens/defaultAvatars.ts'
import { startPaymentReports } from './startPaymentReports.ts'

/** Runs once per start, when the first page has come to rest. The user hears of no failure. */
export function runLaunchTasks() {
  void clearLegacyServiceWorkers()
  loadBrandFonts()
  preloadDefaultAvatars()
  void askForLlmDebug()
  void startPaymentReports()
}
