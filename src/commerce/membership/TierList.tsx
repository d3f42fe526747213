/*
 * Lists the tier cards and, below them, one message on why buying or loading isn't possible. The
 * shop supplies both the data and the actions, and each card gets its own tier, quote note and
 * pricing state.
 */
import { LoadState } from '@/ui/LoadState.tsx'
import { PurchasesBlockedNotice } from '../PurchasesBlockedNotice.tsx'
import { SubscriptionTierCard } from './SubscriptionTierCard.tsx'
import { PURCHASE_UNAVAILABLE_TEXT } from './tierTexts.ts'
import type { MembershipShop } from './useMembershipShop.ts'

/** The tiers; until they can be seen, why not. */
export function TierList({ shop }: { shop: MembershipShop }) {
  // The messages exclude each other: blocked purchases come before an unavailable shop, and the
  // load state is shown only when neither applies.
  const { awaited, isBlocked, isUnavailable, tiers, quotes, isFirstPurchase, cashier } = shop
  return (
    <>
      {tiers.map(tier => {
        // A tier may have no chosen term. The null check keeps such a card from showing the
        // spinner.
        const { slot, term } = tier.card
        return (
          <SubscriptionTierCard
            key={slot}
            tier={tier}
            isFirstPurchase={isFirstPurchase}
            isPricing={term !== null && term.orgSkuId === cashier.pricedSkuId}
            quoteNote={quotes.get(slot)?.note}
            onChooseTerm={shop.chooseTerm}
            onTake={() => shop.take(tier)}
            onStopRenewal={shop.stopRenewal}
          />
        )
      })}
      {isBlocked ? (
        <PurchasesBlockedNotice />
      ) : isUnavailable ? (
        <p className="py-48 text-center font-body text-14 text-ink-soft">{PURCHASE_UNAVAILABLE_TEXT}</p>
      ) : (
        <LoadState of={awaited} loadingText="加载中…" />
      )}
    </>
  )
}
