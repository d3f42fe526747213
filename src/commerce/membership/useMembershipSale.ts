/*
 * Runs the shared membership purchase for orders of one SKU, and adds two answers for the tier
 * cards: which SKU was refused, and which is being priced. An order's SKU is remembered before the
 * order goes to the cashier. The preview that comes back either clears the refusal or records it
 * with the time of the catalog.
 */
import { useState } from 'react'
import type { OfferPreview } from '@/api/commerce/normalizeOfferPreview.ts'
import type { PaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import type { MembershipOrder } from './MembershipOrder.ts'
import { forgetMembership } from './membershipData.ts'
import { PURCHASE_UNAVAILABLE_TEXT } from './tierTexts.ts'
import { useMembershipPurchase } from './useMembershipPurchase.ts'

interface MembershipSaleOptions {
  readiness: PaymentReadiness
  isBlocked: boolean
  /** What the server refuses to sell may be for sale again in the next catalog. */
  catalogAtMs: number
  onPaidUnseen(): void
}

/** Sells a membership, or a higher one. */
export function useMembershipSale({
  readiness,
  isBlocked,
  catalogAtMs,
  onPaidUnseen,
}: MembershipSaleOptions) {
  const [orderedSkuId, setOrderedSkuId] = useState('')
  // A refusal counts only under the catalog it came with: once catalogAtMs differs, refusedSkuId
  // is null although this state stays as it was.
  const [refused, setRefused] = useState<{ orgSkuId: string; catalogAtMs: number } | null>(null)
  const cashier = useMembershipPurchase<MembershipOrder>({
    readiness,
    isBlocked,
    intentOf: ({ intent }) => intent,
    findOffer,
    onPreview(preview, order) {
      // An option that is missing from the preview is refused just like one that is there but not
      // available.
      const isForSale = findOffer(preview, order)?.available === true
      setRefused(isForSale ? null : { orgSkuId: order.orgSkuId, catalogAtMs })
    },
    nameOf: ({ tierName }) => tierName,
    refusalText: error => (error ? '暂时无法获取支付报价，请稍后重试' : PURCHASE_UNAVAILABLE_TEXT),
    mayPayBeside: () => false,
    onPaid: () => void forgetMembership(),
    onPaidUnseen,
  })

  return {
    ...cashier,
    refusedSkuId: refused?.catalogAtMs === catalogAtMs ? refused.orgSkuId : null,
    /** Its price is being asked for, and nothing shown yet. */
    pricedSkuId: cashier.isPricing && !cashier.sale ? orderedSkuId : null,
    order(order: MembershipOrder) {
      setOrderedSkuId(order.orgSkuId)
      void cashier.order(order)
    },
  }
}

/** Nothing here renews itself. */
const findOffer = ({ options }: OfferPreview, { orgSkuId }: MembershipOrder) =>
  options.find(option => option.purchaseMode === 'one_time' && option.orgSkuId === orgSkuId)
