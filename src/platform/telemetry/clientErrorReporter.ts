/*
 * Holds the one error reporter of a page load and feeds it the platform, the version and the
 * current route.
 */
import { settings } from '@config/settings'
import { newClientId } from '@/shared/clientId.ts'
import { type ClientErrorReporter, createClientErrorReporter } from './createClientErrorReporter.ts'
import { sendClientErrorReport } from './sendClientErrorReport.ts'

let reporter: ClientErrorReporter | null = null

export function getClientErrorReporter(): ClientErrorReporter {
  // Made at the first use and then shared, because the reporter itself remembers which failures
  // were told and how many. A second one would start both counts anew. The route is passed as a
  // function, so it is read at the time of a failure.
  reporter ??= createClientErrorReporter({
    platform: platformOf(navigator.userAgent),
    appVersion: settings.appVersion,
    release: settings.releaseId,
    sessionId: newClientId(),
    route: currentRoute,
    transport: sendClientErrorReport,
  })
  return reporter
}

/** For a failure that the app got over but that should not happen. */
export function reportHandledBusinessError(failure: { kindHint: string; message: string; error: unknown }) {
  getClientErrorReporter().report({ kind: 'handled_business_error', ...failure })
}

export function currentRoute(): string {
  return location.pathname + location.search
}

function platformOf(userAgent: string): string {
  if (/android/i.test(userAgent)) return 'native-android'
  return /iphone|ipad|ipod/i.test(userAgent) ? 'native-ios' : 'h5'
}
