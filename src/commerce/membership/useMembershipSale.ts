import { useState } from 'react'
import type { OfferPreview } from '@/api/commerce/normalizeOfferPreview.ts'
import type { PaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { useOfferSale } from '@/payments/sale/useOfferSale.ts'
import { isMembershipScope, type MembershipOrder } from './MembershipOrder.ts'
import { forgetMembership } from './membershipData.ts'
import { tellPaymentFailure } from './tellPaymentFailure.ts'
import { PURCHASE_UNAVAILABLE_TEXT } from './tierTexts.ts'

interface MembershipSaleOptions {
  readiness: PaymentReadiness
  isBlocked: boolean
  /** What the server refuses to sell may be for sale again in the next catalog. */
  catalogAtMs: number
}

/** Sells a membership, or a higher one. While one payment is open, whichever tier it is for, no other begins. */
export function useMembershipSale({ readiness, isBlocked, catalogAtMs }: MembershipSaleOptions) {
  const [orderedSkuId, setOrderedSkuId] = useState('')
  const [refused, setRefused] = useState<{ orgSkuId: string; catalogAtMs: number } | null>(null)
  const sale = useOfferSale<MembershipOrder>({
    readiness,
    isBlocked,
    intentOf: ({ intent }) => intent,
    findOffer,
    onPreview(preview, order) {
      const isForSale = findOffer(preview, order)?.available === true
      setRefused(isForSale ? null : { orgSkuId: order.orgSkuId, catalogAtMs })
    },
    nameOf: ({ tierName }) => tierName,
    refusalText: error => (error ? '暂时无法获取支付报价，请稍后重试' : PURCHASE_UNAVAILABLE_TEXT),
    isEarlierScope: isMembershipScope,
    isResumableScope: isMembershipScope,
    mayPayBeside: () => false,
    resumedIntentType: 'subscription_start',
    onPaid: () => void forgetMembership(),
    onPaymentEnd: tellPaymentFailure,
  })

  return {
    ...sale,
    refusedSkuId: refused?.catalogAtMs === catalogAtMs ? refused.orgSkuId : null,
    /** Its price is being asked for, and nothing shown yet. */
    pricedSkuId: sale.isPricing && !sale.sale ? orderedSkuId : null,
    order(order: MembershipOrder) {
      setOrderedSkuId(order.orgSkuId)
      void sale.order(order)
    },
  }
}

/** Nothing here renews itself. */
const findOffer = ({ options }: OfferPreview, { orgSkuId }: MembershipOrder) =>
  options.find(option => option.purchaseMode === 'one_time' && option.orgSkuId === orgSkuId)
