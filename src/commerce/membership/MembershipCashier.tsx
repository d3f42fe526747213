import { useLeavePage } from '@/navigation/useLeavePage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { SaleSheet } from '@/payments/sale/SaleSheet.tsx'
import { CASHIER_TEXTS } from '@/payments/sheet/cashierTexts.ts'
import { OFFER_EMBLEM_COLORS } from '@/payments/sheet/OfferEmblem.tsx'
import { notifier } from '@/platform/notifier.ts'
import { MEMBERSHIP_HELD_TEXT } from './tierTexts.ts'
import type { MembershipShop } from './useMembershipShop.ts'

export const MEMBERSHIP_LOOK = {
  iconName: 'coin',
  emblem: '贤',
  emblemColor: OFFER_EMBLEM_COLORS.subscription,
} as const

/** Draws nothing while there is nothing to pay. */
export function MembershipCashier({ shop: { sale: controller, readiness } }: { shop: MembershipShop }) {
  const { sale, isPricing, isEarlierPayment, finish, close } = controller
  const { reportType } = usePageQuery()
  const leavePage = useLeavePage()
  if (!sale) return null
  const { tierName, noteText, successLine, doneToast } = sale
  // An earlier payment may have been for another tier, which the page shows by now.
  function finishSale() {
    const toast = isEarlierPayment ? MEMBERSHIP_HELD_TEXT : doneToast
    if (!reportType) return finish(toast)
    // The report waits on the page below: nothing more is bought here, for which WeChat might have to open.
    close()
    notifier.toast(toast)
    leavePage()
  }
  return (
    <SaleSheet
      controller={controller}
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
