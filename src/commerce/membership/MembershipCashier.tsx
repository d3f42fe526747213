import { SaleSheet } from '@/payments/sale/SaleSheet.tsx'
import { CASHIER_TEXTS } from '@/payments/sheet/cashierTexts.ts'
import { OFFER_EMBLEM_COLORS } from '@/payments/sheet/OfferEmblem.tsx'
import type { MembershipShop } from './useMembershipShop.ts'

export const MEMBERSHIP_LOOK = {
  iconName: 'coin',
  emblem: '贤',
  emblemColor: OFFER_EMBLEM_COLORS.subscription,
} as const

/** Draws nothing while there is nothing to pay. */
export function MembershipCashier({ shop: { sale: controller, readiness } }: { shop: MembershipShop }) {
  const { sale, isPricing, finish } = controller
  if (!sale) return null
  const { tierName, noteText, successLine, doneToast } = sale
  const finishSale = () => finish(doneToast)
  return (
    <SaleSheet
      controller={controller}
      offer={{ ...MEMBERSHIP_LOOK, name: `${tierName} 会员`, sub: noteText }}
      success={{
        note: successLine,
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
