import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type {
  AvailablePreviewOption,
  OfferPreview,
  PreviewOption,
} from '@/api/commerce/normalizeOfferPreview.ts'
import type { OfferPreviewRequest } from '@/api/commerce/paymentEndpoints.ts'
import type { PaymentRequestContext } from '@/shared/payments/PaymentContext.ts'
import type { PaymentRouteSignal } from '@/shared/payments/paymentRoute.ts'

export interface PriceOfferDeps {
  request: OfferPreviewRequest
  context: PaymentRequestContext
  /** The offer among those that the server has priced. */
  findOffer(preview: OfferPreview): PreviewOption | undefined
  /** Whether the payment context is still the one that the price is asked under. */
  isCurrent(): boolean
  report(event: PreviewEvent): void
}

/** For telemetry. */
export interface PreviewEvent {
  stage: 'preview'
  outcome: 'started' | 'succeeded' | 'unavailable' | 'failed'
  reasonCode?: string
  error?: unknown
}

export type PricedOffer =
  | { kind: 'priced'; offer: AvailablePreviewOption }
  /** `signal` says why, and whether the mini-program can sell it. */
  | { kind: 'refused'; signal: PaymentRouteSignal }
  /** The context was renewed meanwhile: ask again. */
  | { kind: 'outdated' }

/** Asks what one thing costs now. */
export async function priceOffer({
  request,
  context,
  findOffer,
  isCurrent,
  report,
}: PriceOfferDeps): Promise<PricedOffer> {
  report({ stage: 'preview', outcome: 'started' })
  try {
    const preview = await quietCommerceClient.paymentOfferPreview(request, context)
    if (!isCurrent()) return { kind: 'outdated' }
    const offer = findOffer(preview)
    if (offer?.available) {
      report({ stage: 'preview', outcome: 'succeeded' })
      return { kind: 'priced', offer }
    }
    report({ stage: 'preview', outcome: 'unavailable', reasonCode: offer?.reasonCode || 'NO_MATCHING_OFFER' })
    return { kind: 'refused', signal: { preview, offer } }
  } catch (error) {
    if (!isCurrent()) return { kind: 'outdated' }
    report({ stage: 'preview', outcome: 'failed', error })
    return { kind: 'refused', signal: { error } }
  }
}
