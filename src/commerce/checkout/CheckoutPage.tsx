/*
 * Turns the page's query into one product and shows a payment sheet for it, or a plain text when
 * the query yields none. useCheckout does the pricing, ordering and paying; Cashier turns its
 * answer into the props of SaleSheet. After a payment, checkoutResult words the outcome and
 * decides whether the success button leads to the chat or to the subscriptions.
 */
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { SaleSheet } from '@/payments/sale/SaleSheet.tsx'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CHAT_PAGE_PATH, CHECKOUT_PAGE_PATH, SUBSCRIPTION_PAGE_PATH } from '@/shared/pagePaths.ts'
import { FloatingBackButton } from '@/ui/frame/FloatingBackButton.tsx'
import { Typography } from '@/ui/Typography.tsx'
import { positiveWholeNumber } from '../membership/activeOffers.ts'
import { MEMBERSHIP_LOOK } from '../membership/MembershipCashier.tsx'
import { type CheckoutProduct, checkoutProductOf, productTitleFor } from './checkoutProduct.ts'
import { checkoutResult } from './checkoutResult.ts'
import { useCheckout } from './useCheckout.ts'

/** Sells the one membership that its address names. */
export function CheckoutPage() {
  const product = checkoutProductOf(usePageQuery())
  useInviteShareMessage()
  return (
    <main className="min-h-dvh-safe bg-paper">
      <FloatingBackButton onBack={backOrHome} />
      {product ? <Cashier product={product} /> : <NothingToBuy />}
    </main>
  )
}

const NothingToBuy = () => (
  <div className="flex flex-col items-center gap-12 px-24 pt-160 text-center text-ink">
    <Typography level="ritual-lg">收银台</Typography>
    <p className="font-body text-14 text-ink-soft">{productTitleFor(undefined)}</p>
  </div>
)

/**
 * Used in three places: when another membership overtakes this checkout, when the success view is
 * dismissed, and when the result leads to the subscriptions.
 */
const openSubscriptions = () => routeNavigator.replace(SUBSCRIPTION_PAGE_PATH)

/**
 * A component of its own because useCheckout needs a product and, being a hook, can't be called
 * conditionally in CheckoutPage.
 */
function Cashier({ product }: { product: CheckoutProduct }) {
  const { cashier, stage, productName, paidName, providerName, entry, overview, ...checkout } = useCheckout(
    product,
    openSubscriptions,
  )
  const months = positiveWholeNumber(entry?.cycleMonths)
  // An upgrade shows its own text even if the months are known. Without months this is null and
  // drops out of the subtitle below.
  const term = checkout.isUpgrade ? '支付后立即升档' : months && `${months} 个月`
  // The two button fields are split off here, since the rest is spread straight into the sheet's
  // success view.
  const { next, nextLabel, ...result } = checkoutResult(overview, {
    productName: paidName,
    providerName,
  })
  const goOn = () => (next === 'chat' ? routeNavigator.reLaunch(CHAT_PAGE_PATH) : openSubscriptions())

  // The stage has to come after the spread: it turns to success once the payment is reported,
  // whatever stage the cashier itself is in. The subtitle joins what is there: 12 months from 塔维
  // with a sale gives "12 个月 · 塔维", and without a sale the hint about the final amount follows.
  return (
    <SaleSheet
      cashier={{ ...cashier, stage, close: backOrHome }}
      showsUnpriced
      offer={{
        ...MEMBERSHIP_LOOK,
        name: product.slot ? `${productName} 会员` : productName,
        sub: [term, providerName, !cashier.sale && '实际以微信支付页金额为准'].filter(Boolean).join(' · '),
      }}
      payDisabledReason={checkout.blockedReason}
      notice={checkout.notice}
      success={{ ...result, actions: [{ label: nextLabel, primary: true, onPress: goOn }] }}
      onSuccessDismiss={openSubscriptions}
    />
  )
}

export default wrapPage(withLoginRequired(CheckoutPage, CHECKOUT_PAGE_PATH))
