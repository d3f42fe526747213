import { useEffect, useEffectEvent } from 'react'
import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import { usePageShow, usePageVisible } from '@/pagestack/usePageShow.ts'
import { useOfferSale } from '@/payments/sale/useOfferSale.ts'
import { notifier } from '@/platform/notifier.ts'
import { sleep } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { isMembershipScope } from './MembershipOrder.ts'
import { forgetMembership, useMembership } from './membershipData.ts'
import { tellPaymentFailure } from './tellPaymentFailure.ts'

type OfferSaleOptions<Order> = Parameters<typeof useOfferSale<Order & Held>>[0]

interface MembershipPurchaseOptions<Order>
  extends Omit<
    OfferSaleOptions<Order>,
    'isEarlierScope' | 'isResumableScope' | 'mayPay' | 'mayHandOff' | 'onPaymentEnd' | 'resumedIntentType'
  > {
  /** The user got another membership before they paid for this one, and its sheet is closed. */
  onOvertaken?(): void
}

/** Whoever has pressed 立即支付 doesn't wait longer. */
const PAYING_PATIENCE_MS = 8000
/** The mini-program doesn't open without an answer: on a slow line, too, there has to be one. */
const HAND_OFF_PATIENCE_MS = 30_000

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
    // What can't be read counts as unchanged: the user has seen the price, and wants to pay it.
    async mayPay(): Promise<boolean> {
      return !isOvertaken(cashier.sale, await askMembership(PAYING_PATIENCE_MS).catch(() => undefined))
    },
    async mayHandOff(order) {
      const isOver = isOvertaken(order, await askMembership(HAND_OFF_PATIENCE_MS))
      if (isOver) tellOvertaken()
      return !isOver
    },
  })

  /** Fails where the server doesn't say what the user holds now. */
  function askMembership(patienceMs: number) {
    const answer = refetch({ throwOnError: true }).then(({ data }) => data)
    const silence = sleep(patienceMs).then(() => {
      throw new HttpError('timeout', 'No word on the membership')
    })
    return Promise.race([answer, silence])
  }

  const isAtOffer = cashier.stage === 'method' && !cashier.isPaying
  const isOver = usePageVisible() && isAtOffer && isOvertaken(cashier.sale, overview)
  const giveWay = useEffectEvent(() => {
    cashier.close()
    tellOvertaken()
    options.onOvertaken?.()
  })
  useEffect(() => {
    if (isOver) giveWay()
  }, [isOver])

  const held = holdingOf(overview)
  return { ...cashier, held, order: (order: Order) => cashier.order({ ...order, held }) }
}

const isOvertaken = (order: Held | null, now: SubscriptionOverview | undefined): boolean =>
  Boolean(order?.held && now) && order?.held !== holdingOf(now)

function tellOvertaken() {
  void forgetMembership()
  notifier.toast('会员状态已更新')
}

/** Null where nobody knows. */
function holdingOf(overview: SubscriptionOverview | undefined): string | null {
  const { subscription, plan } = overview ?? {}
  const { slot, months, currentPeriodEnd, pending } = plan ?? {}
  return overview
    ? JSON.stringify([subscription?.id, slot, months, currentPeriodEnd, pending?.skuTitle])
    : null
}
