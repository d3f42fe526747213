/*
 * Connects a credit sale to the shared payment sheet. The credit text read from the sale names the
 * offer and fills the success note, while quantity changes go back through the cashier. The button
 * and the dismissal of the success view both end in the same finish call.
 */
import { SaleSheet } from '@/payments/sale/SaleSheet.tsx'
import { OFFER_EMBLEM_COLORS } from '@/payments/sheet/OfferEmblem.tsx'
import { type CreditPackSale, creditsTextOf } from './useCreditPackSale.ts'

/** Draws nothing while there is nothing to pay. */
export function CreditPackCashier({ cashier }: { cashier: CreditPackSale }) {
  const { sale, isPricing, isEarlierPayment, changeQuantity, finish } = cashier
  if (!sale) return null
  // Must stay below the null check, because the text is read from the sale's preview.
  const credits = creditsTextOf(sale)
  // An earlier payment doesn't say how many credits it was for.
  const finishSale = () => finish(isEarlierPayment ? '积分已到账' : `已到账 ${credits}`)
  return (
    <SaleSheet
      cashier={cashier}
      offer={{
        name: `购买 ${credits}`,
        iconName: 'coin',
        emblem: '积',
        emblemColor: OFFER_EMBLEM_COLORS.credits,
      }}
      quantity={{ value: sale.quantity, onChange: changeQuantity, pending: isPricing }}
      success={{
        note: isEarlierPayment ? '积分已到账' : `${credits}已到账`,
        actions: [{ label: '完成', primary: true, onPress: finishSale }],
      }}
      onSuccessDismiss={finishSale}
    />
  )
}
