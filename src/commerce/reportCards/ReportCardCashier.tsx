import { CardPaymentSheet } from './purchase/CardPaymentSheet.tsx'
import type { CardSaleController } from './purchase/useCardSale.ts'

/** Sells the card that a locked report needs. Draws nothing while there is nothing to pay. */
export function ReportCardCashier({ cashier }: { cashier: CardSaleController }) {
  const title = cashier.sale?.offer.title.trim() ?? ''
  return (
    <CardPaymentSheet
      cards={cashier}
      name={`${title} 1 张`}
      sub="支付后自动解锁"
      success={{
        note: '报告解锁中',
        desc: '到账后本篇报告自动解锁，无需再次操作。',
        actions: [{ label: '回到报告', primary: true, onPress: cashier.close }],
      }}
    />
  )
}
