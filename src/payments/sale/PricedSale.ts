import type { PayableOffer } from '@/shared/payments/paymentMethods.ts'
import { priceChangeText } from '../sheet/cashierTexts.ts'
import { resolvePaymentMethodSelection } from '../sheet/resolvePaymentMethodSelection.ts'

/** What the payment sheet shows, beside the order itself. */
export interface PricedSale {
  /** As the server priced it. */
  preview: PayableOffer
  /** The payment method that the user chose. */
  selectedPreviewFingerprint?: string
  /** The price isn't the one that was shown before. */
  priceChangeNotice?: string
}

export const chosenMethod = ({ preview, selectedPreviewFingerprint }: PricedSale) =>
  resolvePaymentMethodSelection({ ...preview, selectedPreviewFingerprint })

/** Nothing where the price is still what the user has seen. */
export function priceChangeNotice(seen: PricedSale, next: PricedSale, name: string): string | undefined {
  const { selectedPresentation } = chosenMethod(next)
  const isSame = selectedPresentation.amountText === chosenMethod(seen).selectedPresentation.amountText
  return isSame ? undefined : priceChangeText(name, selectedPresentation)
}

/** What came of the question for a price. */
export type Pricing<Sale> =
  | { kind: 'priced'; sale: Sale }
  /** The mini-program has taken over, or another payment is still open. */
  | { kind: 'handed_off' }
  | { kind: 'refused'; reason: string }
  /** Nothing is shown, and nothing said. */
  | { kind: 'dropped' }
