import { useSessionStore } from '@/state/sessionStore.ts'

/** Only who is signed in has payments: the login page does without their code. */
export async function startPaymentReports() {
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
