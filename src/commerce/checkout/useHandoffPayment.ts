/*
 * Drives the cashier for a claimed hand-off, from its price through payment to the result. `pay`
 * first asks the server about an earlier payment, then hands the order to `payOrder`, and failures
 * are settled by asking the server again. The stage gates the pricing hook, so the offer is priced
 * only while the user stands at it and no payment runs. The hand-off id serves both as the
 * idempotency key and as the key for status lookups.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { ClaimedPaymentHandoff } from '@/api/commerce/paymentEndpoints.ts'
import { failureWords } from '@/api/failures/failureWords.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { ContextRotatedError, isPriceOutdated, payOrder } from '@/payments/checkout/payOrder.ts'
import { PresentationDriftError } from '@/payments/checkout/runCheckoutAttempt.ts'
import { enqueueExplicitCancel } from '@/payments/explicitCancel/explicitCancelOutbox.ts'
import type { PaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { chosenMethod } from '@/payments/sale/PricedSale.ts'
import {
  type CashierEvent,
  type CashierStage,
  reduceCashierStage,
  stallCashierStage,
} from '@/payments/sheet/cashierStage.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import { forgetMembership } from '../membership/membershipData.ts'
import { rememberCancelledHandoff, settleCancelledHandoff } from './cancelledHandoff.ts'
import { HANDOFF_FAILED_TEXT } from './useHandoffClaim.ts'
import { useHandoffPrice } from './useHandoffPrice.ts'

const { getPaymentHandoffStatus, getPaymentTransactionStatus, paymentHandoffCheckout } = quietCommerceClient

/** Pays what was handed over. The hand-off is its own key: no attempt has to be stored. */
export function useHandoffPayment(handoff: ClaimedPaymentHandoff, readiness: PaymentReadiness) {
  const { handoffId, intent } = handoff
  const [stage, setStage] = useState<CashierStage>('method')
  const [failure, setFailure] = useState<string | null>(null)
  /** Nobody knows yet whether it has been paid. */
  const [isUnclear, setIsUnclear] = useState(true)
  const { isRunning, run } = useOneAtATime()
  // Pricing pauses during a payment, so that the sale `pay` has read isn't replaced under a launch
  // in progress. `pay`, `isRunning` and this flag belong together.
  const { sale, isPricing, priceAgain, ...price } = useHandoffPrice(
    handoff,
    readiness,
    stage === 'method' && !isRunning,
  )
  const advance = (event: CashierEvent) => setStage(current => reduceCashierStage(current, event))

  /** It may have been paid on an earlier visit, or while the user was in WeChat. */
  async function lookForPayment() {
    // Rejects when the lookup fails, and leaves it to the caller what that means: `lookQuietly`
    // ignores it, `pay` goes back to the offer. Only a succeeded payment changes the stage here;
    // other statuses are just returned.
    const { payment } = await getPaymentHandoffStatus(handoffId)
    if (payment?.status === 'succeeded') {
      readiness.settleServerTruth('success')
      setStage('success')
    }
    return payment
  }
  const lookQuietly = () =>
    void lookForPayment()
      .catch(() => {})
      .then(() => setIsUnclear(false))
  useEffect(() => {
    // It may have been anything that is sold.
    if (stage === 'success') void forgetMembership()
  }, [stage])
  // An effect event lets the effect below run with no dependencies, once per mount, and still call
  // the current `lookQuietly`.
  const lookAtStart = useEffectEvent(lookQuietly)
  useEffect(() => lookAtStart(), [])
  usePageShow(() => {
    // While a payment runs, `pay` does its own lookups, and after success there is nothing left to
    // find out.
    if (!isRunning && stage !== 'success') lookQuietly()
  })

  async function pay() {
    if (!sale || isPricing || !readiness.options) return
    const { selectedPreviewFingerprint, selectedPresentation } = chosenMethod(sale)
    setFailure(null)
    advance({ type: 'pay' })
    try {
      // This must come before `payOrder`. A succeeded payment ends the call, since
      // `lookForPayment` has already moved the stage; a pending one is settled first. If either
      // step fails, no new order has been sent, so the error can go straight to `refuse`.
      const earlier = await lookForPayment()
      if (earlier?.status === 'succeeded') return
      if (earlier?.status === 'pending') await settleCancelledHandoff(earlier.paymentTransactionId)
    } catch (error) {
      return refuse(error)
    }
    try {
      const { status, paymentTransactionId } = await payOrder(
        {
          intent,
          previewFingerprint: selectedPreviewFingerprint,
          presentation: selectedPresentation,
          termsVersion: sale.preview.recurringRenewal?.termsVersion,
          context: readiness.options,
          generation: sale.generation,
          launcher: readiness,
        },
        {
          idempotencyKey: handoffId,
          checkout: (request, context) => paymentHandoffCheckout(handoffId, request, context),
          onCheckout({ clientLaunch, outcome, paymentTransactionId: id }) {
            // Only a checkout that needs a client launch is stopped by a changed generation. If
            // this call created the payment, its id is remembered and a cancel is queued before
            // the throw; a payment with another outcome is left alone.
            if (!clientLaunch || readiness.isGenerationCurrent(sale.generation)) return
            // The page was left meanwhile. Open, its payment would stand in the way of every other.
            if (outcome === 'created') {
              rememberCancelledHandoff(id)
              void enqueueExplicitCancel(id)
            }
            throw new ContextRotatedError()
          },
          getStatus: getPaymentTransactionStatus,
          onAwaitingConfirmation: () => advance({ type: 'awaiting_confirmation' }),
        },
      )
      if (status === 'cancel') rememberCancelledHandoff(paymentTransactionId)
      advance({ type: 'result', status })
      if (status === 'success') void getPaymentHandoffStatus(handoffId).catch(() => {})
    } catch (error) {
      // At its old price an open payment would come back with each try.
      const isOpen = error instanceof PresentationDriftError && error.isReused
      // An outdated price returns to the offer and asks again, unless the error reports a reused
      // payment. That one goes to `answerFailure`, because the status of the existing payment has
      // to decide.
      if (isPriceOutdated(error) && !isOpen) {
        setStage('method')
        priceAgain()
      } else await answerFailure(error)
    }
  }

  /** Only the server knows whether something was paid. */
  async function answerFailure(error: unknown) {
    // A reply without a payment becomes 'none', a failed lookup 'unknown'. The two must stay
    // apart: 'none' leads to `refuse` and lets the user pay again, while 'unknown' is handled like
    // 'pending' and waits for confirmation.
    const status = await getPaymentHandoffStatus(handoffId).then(
      ({ payment }) => payment?.status ?? 'none',
      () => 'unknown',
    )
    if (status === 'succeeded') {
      readiness.settleServerTruth('success')
      advance({ type: 'result', status: 'success' })
    } else if (status === 'pending' || status === 'unknown') {
      readiness.finishLaunch('outcome_unknown')
      advance({ type: 'awaiting_confirmation' })
    } else refuse(error)
  }

  /** Nothing was paid: back to the offer. */
  function refuse(error: unknown) {
    // Sets the stage directly instead of going through the reducer, so it ends at the offer
    // whatever stage the failure came in.
    setStage('method')
    setFailure(failureWords(error, HANDOFF_FAILED_TEXT))
  }

  return {
    ...price,
    sale,
    isPricing,
    stage,
    failure,
    isUnclear,
    /** There was no price. It may have been paid all the same. */
    lookAgain() {
      lookQuietly()
      priceAgain()
    },
    // Going through `run` is what makes `isRunning` cover the whole payment, on which both pricing
    // and the lookup on page show depend.
    pay: () => run(pay),
    retry() {
      setFailure(null)
      advance({ type: 'retry' })
    },
    stall: () => setStage(stallCashierStage),
  }
}
