import { paymentAttemptScope } from '@/payments/attempts/paymentAttemptScope.ts'
import type { CardOrder } from './CardSale.ts'

/** Whether a stored payment was for this report, whichever card it was to be opened with. */
export function isCardPurchaseScopeFor(scope: string, artifactId: string): boolean {
  const [type, orgSkuId, reference, fingerprint, ...others] = scope.split(':')
  return (
    type === 'report_card_purchase' &&
    Boolean(orgSkuId && fingerprint && artifactId) &&
    reference === artifactId &&
    others.length === 0
  )
}

/** Cards that weren't bought for one report. */
export const isStockPurchaseScope = (scope: string) => isCardPurchaseScopeFor(scope, '-')

export const isEarlierCardPurchase = (scope: string, { offer, artifactId }: CardOrder) =>
  artifactId
    ? isCardPurchaseScopeFor(scope, artifactId)
    : scope.startsWith(
        paymentAttemptScope({ intentType: 'report_card_purchase', orgSkuId: offer.orgSkuId }, ''),
      )

/** The report that cards were bought for; nothing for cards to keep. */
export function reportOfScope(scope: string): string | undefined {
  const [, , reference] = scope.split(':')
  return reference === '-' ? undefined : reference
}
