import { useEffect, useRef } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { AnsweredAttempt } from '@/payments/attempts/paymentAttempts.ts'
import { resolvePaymentAttemptStatus } from '@/payments/attempts/resolvePaymentAttempt.ts'
import { usePurchaseRun } from '@/payments/checkout/usePurchaseRun.ts'
import { usePaymentSurfaceFallback } from '@/payments/handoff/usePaymentSurfaceFallback.ts'
import type { Pricing } from '@/payments/sale/PricedSale.ts'
import { useSale } from '@/payments/sale/useSale.ts'
import { CASHIER_TOASTS } from '@/payments/sheet/cashierTexts.ts'
import { notifier } from '@/platform/notifier.ts'
import type { PaymentOutcome } from '@/shared/payments/paymentStatus.ts'
import { type CardOrder, type CardSale, purchaseOrderOf } from './CardSale.ts'
import { isEarlierCardPurchase, reportOfScope } from './cardPurchaseScope.ts'
import { findPaidOrder } from './findPaidOrder.ts'
import { priceCards } from './priceCards.ts'
import { type CardFulfilment, followCardPurchase, readCardFulfilment } from './readCardFulfilment.ts'

interface CardSaleOptions {
  /** How a purchase ended, and which report it was for. The sheet waits with its result until this is done. */
  onFulfilled(fulfilment: CardFulfilment, artifactId?: string): Promise<void> | void
  /** Asked before each checkout. Who answers false tells the user why. */
  mayPay?(artifactId: string): Promise<boolean>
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
export function useCardSale({ onFulfilled, mayPay, isResumableScope, onUnseenArrival }: CardSaleOptions) {
  const latestFulfilled = useRef(onFulfilled)
  useEffect(() => {
    latestFulfilled.current = onFulfilled
  })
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
    mayPay: async () => (await mayPay?.(ordered.current?.artifactId ?? '')) ?? true,
    confirmPayment,
    isEarlierScope: scope => ordered.current !== null && isEarlierCardPurchase(scope, ordered.current),
    // A second payment for the same report would buy nothing.
    mayPayBeside: ({ isSamePayment }) => isSamePayment || !ordered.current?.artifactId,
  })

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
    } else notifier.toast(CASHIER_TOASTS.accepted)
    return true
  }

  async function askPrice(order: CardOrder): Promise<Pricing<CardSale>> {
    if (await isPaidAlready(order)) return { kind: 'dropped' }
    const pricing = await priceCards(order, surfaceFallback)
    if (pricing.kind === 'handed_off') ordered.current = order
    return pricing
  }

  const cards = useSale<CardOrder, CardSale>({
    run,
    askPrice,
    nameOf: ({ offer }) => offer.title.trim(),
    purchaseOrderOf,
    onPay(sale) {
      ordered.current = sale
    },
    onPaymentEnd(end, { offer }) {
      if (end.kind !== 'ended' || end.status !== 'success') return
      if (end.isEarlier || !end.isShown) {
        cards.close()
        onUnseenArrival?.(offer.title)
      }
    },
  })
  return cards
}
