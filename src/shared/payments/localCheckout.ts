// For a browser build that takes payments itself. Here `usePaymentSurfaceFallback` decides.
import {
  classifyPaymentMethods,
  type PayableOffer,
  parseExecutablePreviewFingerprints,
} from './paymentMethods.ts'
import { PAYMENT_CONTEXT_SURFACE_UNAVAILABLE } from './paymentRoute.ts'

export interface WebOffer extends PayableOffer {
  /** As the server sent them. */
  executablePreviewFingerprints?: unknown
}

/** Whether a browser may run the chosen method itself: only where the server lists it. */
export function localCheckoutDecision(offer: WebOffer): 'local_checkout' | 'handoff' {
  try {
    const executable = parseExecutablePreviewFingerprints(offer.executablePreviewFingerprints)
    const { selected } = classifyPaymentMethods(offer)
    return executable?.includes(selected.previewFingerprint) ? 'local_checkout' : 'handoff'
  } catch {
    return 'handoff'
  }
}

export function assertLocallyExecutable(offer: WebOffer) {
  if (localCheckoutDecision(offer) === 'local_checkout') return
  const error = new Error('H5 candidate is not proven locally executable; use the mini-program handoff')
  throw Object.assign(error, { code: PAYMENT_CONTEXT_SURFACE_UNAVAILABLE })
}
