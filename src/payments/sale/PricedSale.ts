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

/** A new price brings its own list of methods. Where the chosen one isn't on it, the first counts again. */
export function chosenMethod({ preview, selectedPreviewFingerprint }: PricedSale) {
  const chosen = resolvePaymentMethodSelection({ ...preview, selectedPreviewFingerprint })
  return chosen.selectedPreviewFingerprint === selectedPreviewFingerprint
    ? chosen
    : resolvePaymentMethodSelection(preview)
}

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
