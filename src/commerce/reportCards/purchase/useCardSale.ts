import { useEffect, useRef, useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { AnsweredAttempt } from '@/payments/attempts/paymentAttempts.ts'
import { resolvePaymentAttemptStatus } from '@/payments/attempts/resolvePaymentAttempt.ts'
import { usePurchaseRun } from '@/payments/checkout/usePurchaseRun.ts'
import { usePaymentSurfaceFallback } from '@/payments/handoff/usePaymentSurfaceFallback.ts'
import { notifier } from '@/platform/notifier.ts'
import type { PaymentMethodOption } from '@/shared/payments/paymentMethods.ts'
import type { PaymentOutcome } from '@/shared/payments/paymentStatus.ts'
import { type CardOrder, type CardSale, purchaseOrderOf } from './CardSale.ts'
import { isEarlierCardPurchase, reportOfScope } from './cardPurchaseScope.ts'
import { CARD_PURCHASE_TOASTS, priceChangeNotice } from './cardPurchaseTexts.ts'
import { findPaidOrder } from './findPaidOrder.ts'
import { priceCards } from './priceCards.ts'
import { type CardFulfilment, followCardPurchase, readCardFulfilment } from './readCardFulfilment.ts'

interface CardSaleOptions {
  /** How a purchase ended, and which report it was for. The sheet waits with its result until this is done. */
  onFulfilled(fulfilment: CardFulfilment, artifactId?: string): Promise<void> | void
  /** The purchases of earlier visits that this page takes up. */
  isResumableScope(scope: string): boolean
  /** Cards have arrived, and no sheet says so. */
  onUnseenArrival?(cardName?: string): void
}

export type CardSaleController = ReturnType<typeof useCardSale>

const getStatus = quietCommerceClient.getPaymentTransactionStatus

/**
 * Prices cards and sells them: one order at a time, which `CardPaymentSheet` shows. A payment that is seen nowhere
 * any more is told by a toast.
 */
export function useCardSale({ onFulfilled, isResumableScope, onUnseenArrival }: CardSaleOptions) {
  const latestFulfilled = useRef(onFulfilled)
  useEffect(() => {
    latestFulfilled.current = onFulfilled
  })
  const [sale, setSale] = useState<CardSale | null>(null)
  const [isPricing, setIsPricing] = useState(false)
  /** The question for a price whose answer still counts. */
  const question = useRef<object | null>(null)
  /** What is being paid, here or in the mini-program. */
  const ordered = useRef<CardOrder | null>(null)

  const surfaceFallback = usePaymentSurfaceFallback({
    async onSettled(paymentTransactionId) {
      // Another page's purchase is told there.
      if (!ordered.current) return
      const status = await confirmPayment(paymentTransactionId)
      if (status === 'success') onUnseenArrival?.(ordered.current.offer.title)
    },
  })
  const run = usePurchaseRun({
    isResumableScope,
    confirmResumed,
    onResumed({ status, attempt, isShown }) {
      if (status === 'success') void latestFulfilled.current('consume', reportOfScope(attempt.scope))
      if (status === 'success' && !isShown) onUnseenArrival?.()
    },
    checkout: quietCommerceClient.checkoutReportCardPurchase,
    getStatus,
    surfaceFallback,
    confirmPayment,
    isEarlierScope: scope => ordered.current !== null && isEarlierCardPurchase(scope, ordered.current),
    // A second payment for the same report would buy nothing.
    mayPayBeside: ({ isSamePayment }) => isSamePayment || !ordered.current?.artifactId,
  })
  const { stage, isPaying, resumed } = run.usePurchase()

  async function confirmPayment(paymentTransactionId: string): Promise<PaymentOutcome> {
    const fulfilment = await followCardPurchase(paymentTransactionId)
    await latestFulfilled.current(fulfilment, ordered.current?.artifactId)
    if (fulfilment === 'manual') return 'pending'
    if (fulfilment !== 'retry_payment') return 'success'
    const { status } = await resolvePaymentAttemptStatus({ getStatus }, paymentTransactionId)
    return status === 'fail' ? 'fail' : 'pending'
  }

  async function confirmResumed({ paymentTransactionId }: AnsweredAttempt): Promise<PaymentOutcome> {
    const fulfilment = await readCardFulfilment(paymentTransactionId)
    return fulfilment === 'unlocked' || fulfilment === 'consume' ? 'success' : 'pending'
  }

  /** Who has paid for it already isn't asked to pay again. */
  async function isPaidAlready(order: CardOrder): Promise<boolean> {
    const paid = await findPaidOrder(order).catch(() => null)
    if (!paid) return false
    ordered.current = order
    if ((await confirmPayment(paid.paymentTransactionId)) === 'success') {
      paid.forget()
      onUnseenArrival?.(order.offer.title)
    } else notifier.toast(CARD_PURCHASE_TOASTS.manual)
    return true
  }

  /** `agreed`: the price that the user has said yes to. */
  async function price(order: CardOrder, agreed?: CardSale) {
    if (question.current) return
    const own = {}
    question.current = own
    setIsPricing(true)
    const pricing = (await isPaidAlready(order)) ? null : await priceCards(order, surfaceFallback)
    if (question.current !== own) return
    question.current = null
    setIsPricing(false)

    switch (pricing?.kind) {
      case 'priced':
        run.reset()
        setSale({ ...pricing.sale, priceChangeNotice: agreed && priceChangeNotice(agreed, pricing.sale) })
        break
      case 'handed_off':
        ordered.current = order
        close()
        break
      case 'refused':
        notifier.toast(pricing.reason)
    }
  }

  async function pay() {
    if (!sale || isPricing || isPaying) return
    ordered.current = sale
    const end = await run.pay(purchaseOrderOf(sale))
    if (end.kind === 'price_again') await price(sale, sale)
    if (end.kind === 'handed_off') close()
    if (end.kind !== 'ended') return
    if (end.status === 'success' && (end.isEarlier || !end.isShown)) {
      close()
      onUnseenArrival?.(sale.offer.title)
    }
    if (end.status === 'fail' && !end.isShown) notifier.toast(CARD_PURCHASE_TOASTS.paymentFailed)
  }

  /** A payment that still runs goes on unseen. */
  function close() {
    question.current = null
    setIsPricing(false)
    setSale(null)
    run.reset()
  }

  return {
    /** Null while there is nothing to pay. */
    sale,
    stage,
    isPricing,
    isPaying,
    /** Opens the sheet, or says why it can't. */
    async order(order: CardOrder) {
      if (isPaying) notifier.toast(CARD_PURCHASE_TOASTS.manual)
      else await price(order)
    },
    changeQuantity(quantity: number) {
      const isPossible = Number.isInteger(quantity) && quantity >= 1 && quantity <= 10
      if (sale && stage === 'method' && !isPaying && isPossible) void price({ ...sale, quantity })
    },
    selectMethod({ previewFingerprint }: PaymentMethodOption) {
      if (sale) setSale({ ...sale, selectedPreviewFingerprint: previewFingerprint })
    },
    pay,
    close,
    retry: run.retry,
    stall: run.stall,
    /** How it stands with the purchases of earlier visits. */
    resumed,
    resume: run.resume,
  }
}
