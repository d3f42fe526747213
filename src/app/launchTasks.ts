import { clearLegacyServiceWorkers } from '@/platform/launch/clearLegacyServiceWorkers.ts'
import { askForLlmDebug } from '@/state/askForLlmDebug.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { loadBrandFonts } from '@/ui/tokens/brandFonts.ts'
import { preloadDefaultAvatars } from '@/ui/tokens/defaultAvatars.ts'

/** Runs once per start, when the first page has come to rest. The user hears of no failure. */
export function runLaunchTasks() {
  void clearLegacyServiceWorkers()
  loadBrandFonts()
  preloadDefaultAvatars()
  void askForLlmDebug()
  void startPaymentReports()
}

/** Only who is signed in has payments: the login page does without their code. */
async function startPaymentReports() {
  await new Promise<void>(resolve => {
    const isSignedIn = ({ token }: { token: string | null }) => token !== null
    useSessionStore.subscribe(isSignedIn, is => is && resolve(), { fireImmediately: true })
  })
  try {
    const { startExplicitCancelReports } = await import('@/payments/explicitCancel/explicitCancelOutbox.ts')
    startExplicitCancelReports()
  } catch {
    // Offline: stored cancels wait for the next start.
  }
}
