import { useEffect, useRef } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { AnsweredAttempt } from '@/payments/attempts/paymentAttempts.ts'
import { resolvePaymentAttemptStatus } from '@/payments/attempts/resolvePaymentAttempt.ts'
import { usePurchaseRun } from '@/payments/checkout/usePurchaseRun.ts'
import type { Pricing } from '@/payments/sale/PricedSale.ts'
import { sellInMiniProgram } from '@/payments/sale/sellInMiniProgram.ts'
import { useSale } from '@/payments/sale/useSale.ts'
import { CASHIER_TOASTS } from '@/payments/sheet/cashierTexts.ts'
import { notifier } from '@/platform/notifier.ts'
import type { PaymentOutcome } from '@/shared/payments/paymentStatus.ts'
import { type CardOrder, type CardSale, cardIntent, purchaseOrderOf } from './CardSale.ts'
import { isEarlierCardPurchase, reportOfScope } from './cardPurchaseScope.ts'
import { CARD_PURCHASE_TOASTS } from './cardPurchaseTexts.ts'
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
  const ordered = useRef<CardOrder | null>(null)
  /** What this page has sent on to the mini-program: back from there, its user is here again. */
  const handedOver = useRef<CardOrder | null>(null)
  const handedOverFor = (scope: string) =>
    handedOver.current && isEarlierCardPurchase(scope, handedOver.current) ? handedOver.current : null

  const run = usePurchaseRun({
    isResumableScope: scope => isResumableScope(scope) || handedOverFor(scope) !== null,
    confirmResumed,
    onResumed({ status, attempt, isShown }) {
      const artifactId = reportOfScope(attempt.scope)
      if (status !== 'success') {
        // A report that stays locked says it itself.
        if (!isShown && !artifactId) notifier.toast(CASHIER_TOASTS.fail)
        return
      }
      void latestFulfilled.current('consume', artifactId)
      if (!isShown) onUnseenArrival?.(handedOverFor(attempt.scope)?.offer.title)
    },
    checkout: quietCommerceClient.checkoutReportCardPurchase,
    getStatus,
    mayPay: async () => (await mayPay?.(ordered.current?.artifactId ?? '')) ?? true,
    confirmPayment,
    isEarlierScope: scope => ordered.current !== null && isEarlierCardPurchase(scope, ordered.current),
    // A second payment for the same report would buy nothing.
    mayPayBeside: ({ isSamePayment }) => isSamePayment || !ordered.current?.artifactId,
  })

  async function confirmPayment(paymentTransactionId: string): Promise<PaymentOutcome> {
    const artifactId = ordered.current?.artifactId
    const fulfilment = await followCardPurchase(paymentTransactionId)
    await latestFulfilled.current(fulfilment, artifactId)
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
  async function isPaidAlready(order: CardOrder, isWanted: () => boolean): Promise<boolean> {
    const paid = await findPaidOrder(order).catch(() => null)
    if (!paid || !isWanted()) return false
    ordered.current = order
    if ((await confirmPayment(paid.paymentTransactionId)) === 'success') {
      paid.forget()
      onUnseenArrival?.(order.offer.title)
    } else notifier.toast(CASHIER_TOASTS.accepted)
    return true
  }

  async function askPrice(order: CardOrder, isWanted: () => boolean): Promise<Pricing<CardSale>> {
    if ((await isPaidAlready(order, isWanted)) || !isWanted()) return { kind: 'dropped' }
    return priceCards(order, soldNow => sellElsewhere(soldNow, isWanted))
  }

  async function sellElsewhere(order: CardOrder, isWanted: () => boolean): Promise<Pricing<CardSale>> {
    if (!isWanted()) return { kind: 'dropped' }
    ordered.current = order
    return sellInMiniProgram({
      run,
      intent: cardIntent(order),
      isWanted,
      refusalText: () => CARD_PURCHASE_TOASTS.readFailed,
      tellPaid: () => onUnseenArrival?.(order.offer.title),
    })
  }

  const cards = useSale<CardOrder, CardSale>({
    run,
    askPrice,
    nameOf: ({ offer }) => offer.title.trim(),
    purchaseOrderOf,
    onPay(sale) {
      ordered.current = sale
    },
    onHandedOff() {
      handedOver.current = ordered.current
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
