/*
 * Joins payment readiness, the member's overview and the catalog into the tiers of the
 * subscription page, and carries out what the user picks there. The overview and the catalog
 * become cards in useTiers, and tierView adds to each what may be bought or changed. A pressed
 * tier comes back through take, which sends it either to the cashier or to a plan change dialog.
 * The two keep out of each other's way: asking for a change closes the cashier, and a change on
 * its way to the server turns canBuy off.
 */
import { useLeavePage } from '@/navigation/useLeavePage.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { usePaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { usePurchasesBlocked } from '@/payments/readiness/usePurchasesBlocked.ts'
import { notifier } from '@/platform/notifier.ts'
import { monthDayText } from '@/shared/dateTexts.ts'
import { subscribeOrder, upgradeOrder } from './MembershipOrder.ts'
import { useMembership, useMembershipOffers, useUpgradeQuotes } from './membershipData.ts'
import {
  cancelAutoRenewDialogModel,
  downgradeDialogModel,
  pendingChangeText,
  switchDialogModel,
} from './planChangeTexts.ts'
import type { TierOffer } from './tierOffers.ts'
import { CATALOG_CHANGED_TEXT } from './tierTexts.ts'
import { type TierView, tierView } from './tierView.ts'
import { useAllowanceDelivery } from './useAllowanceDelivery.ts'
import { useMembershipSale } from './useMembershipSale.ts'
import { usePlanChange } from './usePlanChange.ts'
import { useTiers } from './useTiers.ts'

export type MembershipShop = ReturnType<typeof useMembershipShop>

/** What someone who is signed in sees and does on the subscription page. */
export function useMembershipShop(reportType: string | undefined) {
  const readiness = usePaymentReadiness('subscription')
  const isBlocked = usePurchasesBlocked(readiness)
  const membership = useMembership()
  const offers = useMembershipOffers(readiness)
  usePageShow(() => {
    if (readiness.options) void offers.refetch()
  })

  const { overview, isFailed } = membership
  const { subscription, plan, autoRenew, allowanceDeliveryStatus } = overview ?? {}
  const expiryMd = monthDayText(plan?.currentPeriodEnd ?? subscription?.currentPeriodEnd)
  // The dialogs need a word here even when no date is known; the tiers get expiryMd itself.
  const untilText = expiryMd ?? '本期结束'
  const isFirstPurchase = offers.data?.firstPurchaseEligible === true
  const deliveryNotice = useAllowanceDelivery(allowanceDeliveryStatus)
  const { current, cards, mustChoose, chooseTerm } = useTiers(offers.data, overview)
  // Quotes are asked for only where an upgrade keeps the term. For a member of rank 1 with 12
  // months, a rank 2 card showing its 12-month term is asked about, and the same card showing 1
  // month is not. So choosing another term on a card can change this list.
  const quotes = useUpgradeQuotes(
    cards.flatMap(({ slot, rank, term }) =>
      current && rank > current.rank && term?.months === current.months ? [slot] : [],
    ),
    current ? `${current.slot} ${current.months}` : undefined,
  )
  const leavePage = useLeavePage()
  const cashier = useMembershipSale({
    readiness,
    isBlocked,
    catalogAtMs: offers.dataUpdatedAt,
    onPaidUnseen() {
      if (reportType) leavePage()
    },
  })
  const planChange = usePlanChange()
  // Whoever chooses something else takes back an order that still waits for its price.
  function askChange(change: Parameters<typeof planChange.ask>[0]) {
    cashier.close()
    planChange.ask(change)
  }

  // A member sees their own tier even where nothing is for sale.
  const hasNoContext = !readiness.options && readiness.notice !== null
  const isCatalogSettled = offers.data !== undefined || offers.isError || hasNoContext
  // A failed catalog counts as settled, but a failed or absent overview keeps the list of tiers
  // empty.
  const isShown = overview !== undefined && !isFailed && isCatalogSettled
  const tiers = (isShown ? cards : []).map(card =>
    tierView(card, {
      current,
      expiryMd,
      autoRenew,
      quote: quotes.get(card.slot)?.quote,
      isFirstPurchase,
      reportType,
      deliveryNotice,
      canBuy:
        readiness.ctaEnabled &&
        membership.isKnown &&
        !isBlocked &&
        !planChange.isChanging &&
        card.term?.orgSkuId !== cashier.refusedSkuId,
      canChange: membership.isKnown && !planChange.isChanging,
    }),
  )

  function take({ card, action, isInert }: TierView) {
    const { term, slot, name } = card
    if (isInert || !term) return
    // The card may show another term than the one the user chose, because theirs has left the
    // catalog. Nothing is ordered or scheduled until they choose again.
    if (mustChoose(card)) return notifier.toast(CATALOG_CHANGED_TEXT)
    const quote = quotes.get(slot)?.quote
    const schedule = { newPlanId: term.planId ?? '', targetOrgSkuId: term.orgSkuId }
    const currentName = current?.name ?? ''
    switch (action.kind) {
      case 'subscribe':
        return cashier.order(subscribeOrder(card, term, isFirstPurchase))
      case 'upgrade':
        // An upgrade is ordered against a quote and the running subscription. While either is
        // absent, the user gets a toast and the cashier isn't touched.
        if (quote && subscription?.id) return cashier.order(upgradeOrder(card, term, quote, subscription.id))
        return notifier.toast('升级商品信息已变化，请刷新后重试')
      // Nothing is paid for a downgrade or a switch: both only open a dialog, and the schedule
      // goes to the server once it is confirmed.
      case 'downgrade':
        return askChange({ schedule, dialog: downgradeDialogModel(currentName, name, untilText) })
      case 'switch':
        // It may be the same tier, for another term.
        return askChange({
          schedule,
          dialog: switchDialogModel(currentName, `${term.termLabel} · ${name}`, untilText),
        })
    }
  }

  return {
    isBlocked,
    readiness,
    /** What the tiers wait for. */
    awaited: [
      { data: isFailed ? undefined : overview, isError: isFailed, refetch: membership.refetch },
      offers,
    ],
    /** Nobody can say what they cost, or nothing is for sale. */
    isUnavailable: !isFailed && (offers.data ? cards.length === 0 : hasNoContext),
    tiers,
    quotes,
    isFirstPurchase,
    deliveryNotice,
    pendingNotice: pendingChangeText(overview),
    cashier,
    /** The user has seen that it is paid. */
    finish(toast: string) {
      if (!reportType) return cashier.finish(toast)
      // Back to the report, without a new payment context: WeChat might have to open for it.
      cashier.close()
      notifier.toast(toast)
      leavePage()
    },
    planChange,
    take,
    chooseTerm(term: TierOffer) {
      // Choosing the very term whose price is being asked for lets that order go on. Any other
      // choice closes the cashier first, so that no sale stays open for a term the card no longer
      // shows.
      if (term.orgSkuId !== cashier.pricedSkuId) cashier.close()
      chooseTerm(term)
    },
    // Without a schedule, planChange takes the change as a stop of the renewal.
    stopRenewal: () => askChange({ dialog: cancelAutoRenewDialogModel(current?.name ?? '', untilText) }),
  }
}
