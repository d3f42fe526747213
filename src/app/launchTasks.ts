import { clearLegacyServiceWorkers } from '@/platform/launch/clearLegacyServiceWorkers.ts'
import { stabilizeRootFont } from '@/platform/launch/stabilizeRootFont.ts'
import { applyPaperSystemBars } from '@/platform/systemBars.ts'
import { loadBrandFonts } from '@/ui/tokens/brandFonts.ts'
import { preloadDefaultAvatars } from '@/ui/tokens/defaultAvatars.ts'

/** Runs once per start. The first page waits for none of these, and the user hears of no failure. */
export function runLaunchTasks() {
  void clearLegacyServiceWorkers()
  stabilizeRootFont()
  loadBrandFonts()
  preloadDefaultAvatars()
  applyPaperSystemBars()
}
