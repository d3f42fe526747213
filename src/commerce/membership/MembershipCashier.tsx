/*
 * Draws the payment sheet for the membership being bought. The sale comes from the shop's cashier
 * and supplies the name, the note and the success texts, while the shop's readiness supplies a
 * notice with a way to ask again. Both the done button and dismissing the success view end in
 * shop.finish.
 */
import { SaleSheet } from '@/payments/sale/SaleSheet.tsx'
import { CASHIER_TEXTS } from '@/payments/sheet/cashierTexts.ts'
import { OFFER_EMBLEM_COLORS } from '@/payments/sheet/OfferEmblem.tsx'
import { MEMBERSHIP_HELD_TEXT } from './tierTexts.ts'
import type { MembershipShop } from './useMembershipShop.ts'

export const MEMBERSHIP_LOOK = {
  iconName: 'coin',
  emblem: '贤',
  emblemColor: OFFER_EMBLEM_COLORS.subscription,
} as const

/** Draws nothing while there is nothing to pay. */
export function MembershipCashier({ shop }: { shop: MembershipShop }) {
  const { readiness, cashier } = shop
  const { sale, isPricing, isEarlierPayment } = cashier
  // The texts below are read from the sale, so this has to come before them.
  if (!sale) return null
  const { tierName, noteText, successLine, doneToast } = sale
  // An earlier payment may have been for another tier, which the page shows by now.
  const finishSale = () => shop.finish(isEarlierPayment ? MEMBERSHIP_HELD_TEXT : doneToast)
  // The note is worked out from the payable price of the preview, not from the listed price, so it
  // follows what is really charged.
  return (
    <SaleSheet
      cashier={cashier}
      offer={{ ...MEMBERSHIP_LOOK, name: `${tierName} 会员`, sub: noteText(sale.preview.payablePrice) }}
      success={{
        note: isEarlierPayment ? MEMBERSHIP_HELD_TEXT : successLine,
        actions: [{ label: CASHIER_TEXTS.successDone, primary: true, onPress: finishSale }],
      }}
      onSuccessDismiss={finishSale}
      payDisabledReason={isPricing ? CASHIER_TEXTS.pricing : undefined}
      notice={
        readiness.notice ? { ...readiness.notice, onAction: () => void readiness.refresh() } : undefined
      }
    />
  )
}
