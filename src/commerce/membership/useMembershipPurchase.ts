import { useEffect, useEffectEvent } from 'react'
import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import { usePageShow, usePageVisible } from '@/pagestack/usePageShow.ts'
import { useOfferSale } from '@/payments/sale/useOfferSale.ts'
import { notifier } from '@/platform/notifier.ts'
import { sleep } from '@/shared/clock.ts'
import { isMembershipScope } from './MembershipOrder.ts'
import { forgetMembership, useMembership } from './membershipData.ts'
import { tellPaymentFailure } from './tellPaymentFailure.ts'

type OfferSaleOptions<Order> = Parameters<typeof useOfferSale<Order & Held>>[0]

interface MembershipPurchaseOptions<Order>
  extends Omit<
    OfferSaleOptions<Order>,
    'isEarlierScope' | 'isResumableScope' | 'mayPay' | 'onPaymentEnd' | 'resumedIntentType'
  > {
  /** The user got another membership before they paid for this one, and its sheet is closed. */
  onOvertaken?(): void
}

/** What can't be read by then counts as unchanged. */
const MAX_WAIT_MS = 8000

/** With an order: what its user held when they gave it. */
interface Held {
  held: string | null
}

/**
 * Sells memberships by the same rules on every page: while one payment is open, whichever tier it is for, no other
 * begins; and nobody pays for what they have got meanwhile, in another window or in the mini-program.
 */
export function useMembershipPurchase<Order extends object>(options: MembershipPurchaseOptions<Order>) {
  const { overview, refetch } = useMembership()
  usePageShow(() => void refetch())
  const cashier = useOfferSale<Order & Held>({
    ...options,
    isEarlierScope: isMembershipScope,
    isResumableScope: isMembershipScope,
    resumedIntentType: 'subscription_start',
    onPaymentEnd: tellPaymentFailure,
    async mayPay(): Promise<boolean> {
      const answer = refetch().then(({ data }) => data)
      const silence = sleep(MAX_WAIT_MS).then(() => undefined)
      return !isOvertaken(await Promise.race([answer, silence]))
    },
  })
  const isOvertaken = (now: SubscriptionOverview | undefined): boolean =>
    Boolean(cashier.sale?.held && now) && cashier.sale?.held !== holdingOf(now)

  const isAtOffer = cashier.stage === 'method' && !cashier.isPaying
  const isOver = usePageVisible() && isAtOffer && isOvertaken(overview)
  const giveWay = useEffectEvent(() => {
    cashier.close()
    void forgetMembership()
    notifier.toast('会员状态已更新')
    options.onOvertaken?.()
  })
  useEffect(() => {
    if (isOver) giveWay()
  }, [isOver])

  return { ...cashier, order: (order: Order) => cashier.order({ ...order, held: holdingOf(overview) }) }
}

/** Null where nobody knows. */
function holdingOf(overview: SubscriptionOverview | undefined): string | null {
  const { subscription, plan } = overview ?? {}
  const { slot, months, currentPeriodEnd, pending } = plan ?? {}
  return overview
    ? JSON.stringify([subscription?.id, slot, months, currentPeriodEnd, pending?.skuTitle])
    : null
}
