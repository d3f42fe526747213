/*
 * Adapts the general offer sale to credit packs: it builds the payment intent from a pack and a
 * quantity, judges the priced preview, and words the refusals. An order clears the old error and
 * asks for a price, and the preview then decides whether the pack can be sold. After payment the
 * cached balance and credit data are marked stale. A failed payment leads to a toast, or to
 * closing the sale when the payment identity has expired.
 */
import { useState } from 'react'
import type { OfferPreview, PreviewOption } from '@/api/commerce/normalizeOfferPreview.ts'
import type { CreditPackOffer } from '@/api/commerce/parseCreditPackOffers.ts'
import type { PaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { type OfferSale, useOfferSale } from '@/payments/sale/useOfferSale.ts'
import { notifier } from '@/platform/notifier.ts'
import { isPositiveIntegerText } from '@/shared/values.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { creditWanText } from '../credits/creditTexts.ts'
import {
  isPaymentIdentityExpired,
  PACK_UNAVAILABLE_TEXT,
  PAYMENT_IDENTITY_EXPIRED_TEXT,
  PRICE_FAILED_TEXT,
  rechargeErrorText,
} from './rechargeTexts.ts'

interface PackOrder {
  pack: CreditPackOffer
  quantity: number
}

/** Older versions of the app named their payments for credits otherwise. */
const SCOPE_PREFIXES = ['recharge:', 'payment:', 'credit_pack_purchase:']
/**
 * Serves for both earlier and resumable payments below, so the two questions get the same answer
 * for a scope.
 */
const isRechargeScope = (scope: string) => SCOPE_PREFIXES.some(prefix => scope.startsWith(prefix))

export type CreditPackSale = ReturnType<typeof useCreditPackSale>

/** Sells credits. While one payment for them is open, whichever pack it is for, no other begins. */
export function useCreditPackSale(readiness: PaymentReadiness, isBlocked: boolean) {
  const [errorText, setErrorText] = useState<string | null>(null)
  // The callbacks may name `cashier` only because they run later; reading it while this call is
  // still under way would throw.
  const cashier = useOfferSale<PackOrder>({
    readiness,
    isBlocked,
    // The quantity is sent only above one: 1 leaves the field out, 3 adds `purchaseQuantity: 3`.
    intentOf: ({ pack, quantity }) => ({
      intentType: 'credit_pack_purchase',
      orgSkuId: pack.orgSkuId,
      ...(quantity > 1 && { purchaseQuantity: quantity }),
    }),
    findOffer: pricedPack,
    // Runs for each preview, so a good price also removes the message that a bad one left.
    onPreview: preview => setErrorText(pricedPack(preview)?.available ? null : PACK_UNAVAILABLE_TEXT),
    nameOf: creditsTextOf,
    // Without an error the refusal comes from the offer itself, so the text says that the pack is
    // unavailable and not that pricing failed.
    refusalText: error => (error ? rechargeErrorText(error, PRICE_FAILED_TEXT) : PACK_UNAVAILABLE_TEXT),
    isEarlierScope: isRechargeScope,
    isResumableScope: isRechargeScope,
    mayPayBeside: () => false,
    resumedIntentType: 'recharge',
    onPaid() {
      // Neither refresh is awaited, so the end of the sale doesn't wait for new figures.
      void queryClient.invalidateQueries({ queryKey: queryKeys.billingAccount() })
      void queryClient.invalidateQueries({ queryKey: queryKeys.creditsAll() })
    },
    onPaymentEnd(end) {
      if (end.kind !== 'failed') return
      // Asked before the general wording, because this failure also closes the sale and leaves its
      // text on the page, where the other failures only give a toast.
      if (isPaymentIdentityExpired(end.error)) {
        cashier.close()
        setErrorText(PAYMENT_IDENTITY_EXPIRED_TEXT)
        notifier.toast(PAYMENT_IDENTITY_EXPIRED_TEXT)
        return
      }
      // The sheet says that nothing was paid, but not why.
      const reason = rechargeErrorText(end.error, '')
      if (reason) notifier.toast(reason)
    },
  })

  return {
    ...cashier,
    errorText,
    // Has to follow the spread, since it replaces the cashier's own `order`. Callers pass just a
    // pack, and the quantity starts at one.
    order(pack: CreditPackOffer) {
      setErrorText(null)
      void cashier.order({ pack, quantity: 1 })
    },
  }
}

/** A price that doesn't say for how many credits it is sells nothing. */
function pricedPack({ options: [offer] }: OfferPreview): PreviewOption | undefined {
  // Only an offer marked available is dropped for a bad credit count. An unavailable one is passed
  // on, and its flag refuses the sale; an empty option list gives undefined too.
  return offer?.available && !isPositiveIntegerText(offer.creditsGranted) ? undefined : offer
}

/** What is bought, as the server counts it. */
export const creditsTextOf = ({ preview }: Pick<OfferSale, 'preview'>) =>
  `${creditWanText(preview.creditsGranted ?? '')}积分`
