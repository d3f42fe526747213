import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { AvailablePreviewOption } from '@/api/commerce/normalizeOfferPreview.ts'
import { UPGRADE_QUOTE_UNAVAILABLE_TEXT } from '@/api/failures/describeSubscriptionChangeError.ts'
import { failureWords } from '@/api/failures/failureWords.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { usePaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { usePurchasesBlocked } from '@/payments/readiness/usePurchasesBlocked.ts'
import { CASHIER_TEXTS } from '@/payments/sheet/cashierTexts.ts'
import { termMonths } from '../membership/activeOffers.ts'
import {
  awaitMembership,
  useMembership,
  useMembershipOffers,
  useUpgradeQuotes,
} from '../membership/membershipData.ts'
import { pendingChangeText } from '../membership/planChangeTexts.ts'
import { tierChange } from '../membership/tierCardAction.ts'
import { resolveCurrentTier } from '../membership/tierCards.ts'
import { SLOT_FALLBACK_RANKS } from '../membership/tierOffers.ts'
import { MEMBERSHIP_HELD_TEXT, PURCHASE_UNAVAILABLE_TEXT } from '../membership/tierTexts.ts'
import { useMembershipPurchase } from '../membership/useMembershipPurchase.ts'
import { SHELL_PURCHASE_BLOCKED_NOTICE } from '../PurchasesBlockedNotice.tsx'
import {
  type CheckoutOrder,
  type CheckoutProduct,
  checkoutOrderOf,
  entryOf,
  productNameOf,
} from './checkoutProduct.ts'

const NO_PRICE_TEXT = '暂时拿不到报价，请稍后重试'

/** Prices one membership as soon as the page is open, and sells it. `onOvertaken`: the user has got another one meanwhile. */
export function useCheckout(asked: CheckoutProduct, onOvertaken: () => void) {
  const { slot } = asked
  const readiness = usePaymentReadiness('checkout')
  const isBlocked = usePurchasesBlocked(readiness)
  const listing = useMembershipOffers(readiness)
  const membership = useMembership()
  const [isPaid, setIsPaid] = useState(false)
  const [refusal, setRefusal] = useState<string | null>(null)
  /** The user is sent to the mini-program once, and then when they want it. */
  const [isHandedOff, setIsHandedOff] = useState(false)

  const current = resolveCurrentTier(membership.overview, [])
  // Members stay with their own term until they choose another, as on the subscription page.
  const termed = { ...asked, months: asked.months ?? current?.months ?? null }
  const entry = entryOf(termed, listing.data)
  const months = (entry ? termMonths(entry) : termed.months) ?? 1
  const change = slot && current && tierChange({ slot, rank: SLOT_FALLBACK_RANKS[slot], months }, current)
  const isUpgrade = asked.isUpgrade || change === 'upgrade'
  const product = { ...termed, isUpgrade }
  const upgrade = useUpgradeQuotes(isUpgrade && slot ? [slot] : []).get(slot)
  /** Not worked out this time. Any other reason against an upgrade stays one. */
  const isQuoteMissing = upgrade?.note === UPGRADE_QUOTE_UNAVAILABLE_TEXT
  const productName = productNameOf(product, entry)
  const order = checkoutOrderOf(product, entry, membership.overview?.subscription?.id)
  const heldReason = whyHeld()
  const cashier = useMembershipPurchase<CheckoutOrder & { preview?: AvailablePreviewOption }>({
    readiness,
    isBlocked,
    isOnlyPriced: heldReason !== undefined,
    intentOf: ({ intent, preview }) =>
      preview && intent.intentType === 'subscription_start'
        ? { ...intent, orgSkuId: preview.orgSkuId }
        : intent,
    previewRequestOf: ({ orgSkuId }) =>
      orgSkuId === null ? { requestType: 'subscription_catalog' } : undefined,
    findOffer: ({ options }, { orgSkuId }) =>
      options.find(
        option =>
          option.purchaseMode === 'one_time' &&
          (orgSkuId === null ? option.productType === slot : option.orgSkuId === orgSkuId),
      ),
    nameOf: () => productName,
    refusalText: error => (error ? failureWords(error, NO_PRICE_TEXT) : '该方案当前不可购买，请稍后重试'),
    tellRefusal: setRefusal,
    onHandedOff: () => setIsHandedOff(true),
    // At the same price it goes on with the same payment; at another the membership would be paid twice.
    mayPayBeside: ({ isSamePayment }) => isSamePayment,
    onPaid() {
      setIsPaid(true)
      void awaitMembership()
    },
    onOvertaken,
  })

  const isListed = listing.data !== undefined || listing.isError
  const isQuoted =
    !upgrade?.isAskedAgain && (!isUpgrade || upgrade?.quote !== undefined || heldReason !== undefined)
  const canAsk =
    slot !== null && readiness.ctaEnabled && !isBlocked && isListed && membership.isKnown && isQuoted
  const { askAgain } = useAskOnce({
    isReady: canAsk && !isPaid && !isHandedOff,
    // Where only the mini-program sells, nothing comes of an order while a reason speaks against it, or if the user
    // holds something else by now.
    question: JSON.stringify([readiness.generation, order, heldReason !== undefined, cashier.held]),
    ask() {
      if (typeof order === 'string') return setRefusal(order)
      if (cashier.sale) return
      setRefusal(null)
      void cashier.order(order)
    },
  })
  usePageShow(() => {
    // The mini-program doesn't open while the user looks elsewhere: nothing came of the order then.
    if (!cashier.sale && !cashier.isPricing) askAgain()
  })

  /** Why this user can't buy it, whatever it costs. */
  function whyHeld(): string | undefined {
    if (upgrade?.note !== undefined) return upgrade.note ?? PURCHASE_UNAVAILABLE_TEXT
    const pending = pendingChangeText(membership.overview)
    if (pending) return pending
    // Any other tier or term would end the one that is paid for.
    return change && change !== 'upgrade' ? MEMBERSHIP_HELD_TEXT : undefined
  }

  /** Why the button does nothing; "" where that is said elsewhere. */
  function blockedReason(): string | undefined {
    if (isBlocked) return SHELL_PURCHASE_BLOCKED_NOTICE
    if (!slot && typeof order === 'string') return order
    if (heldReason !== undefined && !isQuoteMissing) return heldReason
    if (isHandedOff && cashier.resumed !== 'none') return CASHIER_TEXTS.confirmingText
    if (notice()) return ''
    if (isUpgrade && !upgrade?.quote) return '正在核算补差价…'
    return cashier.sale && !cashier.isPricing ? undefined : CASHIER_TEXTS.pricing
  }

  /** What the user can do about it. */
  function notice() {
    const askAnew = () => {
      setRefusal(null)
      setIsHandedOff(false)
      if (membership.isFailed) void membership.refetch()
      if (typeof order === 'string' && readiness.options) void listing.refetch()
      if (isQuoteMissing) void upgrade?.refetch()
      // The old price stands there still.
      if (refusal && cashier.sale) void cashier.priceAgain(cashier.sale)
      askAgain()
    }
    if (refusal) return { message: refusal, actionLabel: '重试', onAction: askAnew }
    if (isHandedOff) {
      const { waitingHint: message, cancelledRetry: actionLabel } = CASHIER_TEXTS
      return cashier.resumed === 'none' ? { message, actionLabel, onAction: askAnew } : undefined
    }
    if (isBlocked) return undefined
    if (membership.isFailed) {
      return { message: NO_PRICE_TEXT, actionLabel: '重试', onAction: () => void membership.refetch() }
    }
    if (readiness.notice) return { ...readiness.notice, onAction: () => void readiness.refresh() }
    return isQuoteMissing && !upgrade?.isAskedAgain
      ? { message: UPGRADE_QUOTE_UNAVAILABLE_TEXT, actionLabel: '重试', onAction: askAnew }
      : undefined
  }

  return {
    isUpgrade,
    productName,
    /** An earlier payment may have been for another tier. */
    paidName: cashier.sale && !cashier.isEarlierPayment ? productName : '会员',
    entry,
    providerName: listing.data?.orgName,
    cashier,
    stage: isPaid ? 'success' : cashier.stage,
    /** Null where the server doesn't say it; nothing until it has answered. */
    overview: membership.isKnown ? membership.overview : membership.isFailed ? null : undefined,
    blockedReason: blockedReason(),
    notice: notice(),
  } as const
}

interface Question {
  isReady: boolean
  question: string
  ask(): void
}

/** Asks each question once, and again only when the user wants it. */
function useAskOnce({ isReady, question, ask }: Question) {
  const asked = useRef('')
  const [tries, setTries] = useState(0)
  const askNow = useEffectEvent(ask)
  const key = `${question}|${tries}`
  useEffect(() => {
    if (!isReady || asked.current === key) return
    asked.current = key
    askNow()
  }, [isReady, key])
  return { askAgain: () => setTries(tries + 1) }
}
