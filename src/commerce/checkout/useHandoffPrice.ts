/*
 * Keeps a current price for a claimed hand-off. Whether to ask is derived on each render from the
 * sale, its generation, the refusal and the caller's `isAtOffer`; the effect then calls `price`,
 * which ends in either a new sale or a refusal text. `priceAgain` reopens the question by changing
 * those same states.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import type { AvailablePreviewOption } from '@/api/commerce/normalizeOfferPreview.ts'
import type { ClaimedPaymentHandoff } from '@/api/commerce/paymentEndpoints.ts'
import { failureWords } from '@/api/failures/failureWords.ts'
import type { PaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { type PricedSale, priceChangeNotice } from '@/payments/sale/PricedSale.ts'
import { priceOffer } from '@/payments/sale/priceOffer.ts'
import type { PaymentMethodOption } from '@/shared/payments/paymentMethods.ts'
import { HANDOFF_FAILED_TEXT } from './useHandoffClaim.ts'

interface HandoffSale extends PricedSale {
  preview: AvailablePreviewOption
  /**
   * The readiness generation the price was asked under. A sale from generation 3 counts as missing
   * once readiness is at 4.
   */
  generation: number
}

/** What was handed over, at today's price. `isAtOffer`: the user hasn't agreed to a price yet. */
export function useHandoffPrice(
  { intent, product }: ClaimedPaymentHandoff,
  { options, generation }: PaymentReadiness,
  isAtOffer: boolean,
) {
  const [sale, setSale] = useState<HandoffSale | null>(null)
  const [refusal, setRefusal] = useState<string | null>(null)
  const [isOutdated, setIsOutdated] = useState(false)
  const isMissing = sale === null || isOutdated || sale.generation !== generation
  // A refusal ends `isPricing` and holds back further requests until `priceAgain` clears it.
  const canAsk = isMissing && isAtOffer && refusal === null
  const grantToken = options?.paymentContextGrantToken

  // As an effect event it reads the latest intent, generation and previous sale without making
  // them reasons to ask again.
  const price = useEffectEvent(async (paymentContextGrantToken: string, isCurrent: () => boolean) => {
    const priced = await priceOffer({
      request: { requestType: 'single_intent', intent },
      context: { paymentContextGrantToken },
      findOffer: preview => preview.options.find(({ available }) => available),
      isCurrent,
      report() {},
    })
    // An answer that arrives after the effect's cleanup is dropped, so it can't overwrite the
    // state of a later request.
    if (!isCurrent()) return
    if (priced.kind !== 'priced') {
      const error = priced.kind === 'refused' && priced.signal.error
      return setRefusal(
        error ? failureWords(error, HANDOFF_FAILED_TEXT) : '该商品当前不可购买,请返回重新选择',
      )
    }
    const { offer: preview } = priced
    // Something that renews itself can't be sold without a terms version, which
    // `useHandoffPayment` passes on with the order.
    if (renewsItself(intent) && !preview.recurringRenewal?.termsVersion) {
      return setRefusal('该商品的自动续费条款暂不可用,请返回重新选择')
    }
    setIsOutdated(false)
    // The sale being replaced is still at hand here, so the two prices can be compared for the
    // notice. The first pricing has nothing to compare and gets none.
    setSale({
      preview,
      generation,
      priceChangeNotice: sale ? priceChangeNotice(sale, { preview }, product.title) : undefined,
    })
  })
  useEffect(() => {
    if (!canAsk || !grantToken) return
    let isCurrent = true
    void price(grantToken, () => isCurrent)
    return () => {
      isCurrent = false
    }
  }, [canAsk, grantToken])

  return {
    sale,
    refusal,
    isPricing: canAsk,
    priceAgain() {
      setRefusal(null)
      // The old sale stays on show until the new one arrives, and is needed then for the price
      // change notice.
      setIsOutdated(true)
    },
    selectMethod({ previewFingerprint }: PaymentMethodOption) {
      // Copying the sale keeps its generation, so a change of method doesn't make the price count
      // as missing.
      if (sale) setSale({ ...sale, selectedPreviewFingerprint: previewFingerprint })
    },
  }
}

export const renewsItself = (intent: ClaimedPaymentHandoff['intent']) =>
  'purchaseMode' in intent && intent.purchaseMode === 'auto_renew'
