import { useEffect, useRef, useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type {
  AvailablePreviewOption,
  OfferPreview,
  PreviewOption,
} from '@/api/commerce/normalizeOfferPreview.ts'
import type { OfferPreviewRequest } from '@/api/commerce/paymentEndpoints.ts'
import { notifier } from '@/platform/notifier.ts'
import { shellEnvironment } from '@/platform/wechat/shellEnvironment.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PurchaseEnd, PurchaseRunOptions } from '../checkout/PurchaseRunOptions.ts'
import { usePurchaseRun } from '../checkout/usePurchaseRun.ts'
import { needsHandoff } from '../handoff/usePaymentSurfaceFallback.ts'
import type { PaymentReadiness } from '../readiness/usePaymentReadiness.ts'
import { CASHIER_TOASTS } from '../sheet/cashierTexts.ts'
import type { PaymentTelemetryInput } from '../telemetry/buildPaymentEvent.ts'
import {
  createPaymentEventReporter,
  newPaymentFlowId,
  paymentClientPlatform,
  sendPaymentEvent,
} from '../telemetry/sendPaymentEvent.ts'
import { chosenMethod, type PricedSale, type Pricing } from './PricedSale.ts'
import { priceOffer } from './priceOffer.ts'
import { sellInMiniProgram } from './sellInMiniProgram.ts'
import { useSale } from './useSale.ts'

export interface OfferSale extends PricedSale {
  preview: AvailablePreviewOption
  /** Of the payment context that the price belongs to. */
  generation: number
  paymentFlowId: string
}

interface OfferSaleOptions<Order>
  extends Pick<PurchaseRunOptions, 'isEarlierScope' | 'isResumableScope' | 'mayPayBeside' | 'mayPay'> {
  readiness: PaymentReadiness
  /** Nothing can be bought on this device; the page says so. */
  isBlocked: boolean
  /** The user can't buy it, as the page says: they only see its price, and WeChat doesn't open. */
  isOnlyPriced?: boolean
  /** What `mayPay` is for an order that goes on in the mini-program. */
  mayHandOff?(order: Order): Promise<boolean>
  intentOf(order: Order): PaymentIntent
  /** Where it takes more than the intent to find the offer. */
  previewRequestOf?(order: Order): OfferPreviewRequest | undefined
  findOffer(preview: OfferPreview, order: Order): PreviewOption | undefined
  /** The server has said what is for sale. */
  onPreview?(preview: OfferPreview, order: Order): void
  nameOf(sale: Order & OfferSale): string
  /** Why there is no price. Without an error the order isn't for sale. */
  refusalText(error?: unknown): string
  /** Without it a toast does. */
  tellRefusal?(reason: string): void
  /** Something was paid, now or earlier: what the user holds has changed. */
  onPaid(): void
  /** No sheet said so, a toast did. */
  onPaidUnseen?(): void
  onHandedOff?(): void
  onPaymentEnd?(end: PurchaseEnd): void
  /** For telemetry of payments from earlier visits. */
  resumedIntentType: string
}

/**
 * Sells what the page offers in its own payment context: `useSale` with a price for that context, which is asked for
 * again when the context changes. A payment that ends unseen is told by a toast.
 */
export function useOfferSale<Order extends object>(options: OfferSaleOptions<Order>) {
  const { readiness, isBlocked, intentOf, findOffer, nameOf, refusalText, onPaid, onPaymentEnd } = options
  const latest = useRef(options)
  useEffect(() => {
    latest.current = options
  })
  const paidIntentType = useRef<string>(undefined)
  /** Its price was asked for under a context that is gone. */
  const [postponed, setPostponed] = useState<{ order: Order; paymentFlowId: string } | null>(null)
  const repricedGeneration = useRef(0)

  const run = usePurchaseRun({
    isEarlierScope: options.isEarlierScope,
    isResumableScope: options.isResumableScope,
    mayPayBeside: options.mayPayBeside,
    mayPay: options.mayPay,
    checkout: quietCommerceClient.paymentOfferCheckout,
    getStatus: quietCommerceClient.getPaymentTransactionStatus,
    onPaymentEvent(event) {
      const { paymentFlowId = newPaymentFlowId() } = event
      const platform = paymentClientPlatform(shellEnvironment())
      createPaymentEventReporter({ paymentFlowId, platform, intentType: paidIntentType.current })(event)
    },
    onResumeEvent({ attempt, ...event }) {
      const { paymentFlowId = newPaymentFlowId(), paymentTransactionId } = attempt
      const intentType = options.resumedIntentType
      reportStep({ ...event, stage: 'recovery', intentType, paymentFlowId, paymentTransactionId })
    },
    onResumed({ status, isShown }) {
      if (status === 'success') takeSuccess(isShown)
      else if (!isShown) notifier.toast(CASHIER_TOASTS.fail)
    },
  })

  const offers = useSale<Order, Order & OfferSale>({
    run,
    askPrice,
    tellRefusal: options.tellRefusal,
    onHandedOff: options.onHandedOff,
    nameOf,
    purchaseOrderOf(sale) {
      const { selectedPreviewFingerprint, selectedPresentation, selectedNextAction } = chosenMethod(sale)
      const { preview, generation, paymentFlowId } = sale
      return {
        intent: intentOf(sale),
        previewFingerprint: selectedPreviewFingerprint,
        presentation: selectedPresentation,
        nextAction: selectedNextAction,
        termsVersion: preview.recurringRenewal?.termsVersion,
        context: { paymentContextGrantToken: '', ...readiness.options, paymentFlowId },
        generation,
        launcher: readiness,
      }
    },
    onPay(sale) {
      paidIntentType.current = intentOf(sale).intentType
    },
    onPaymentEnd(end) {
      if (end.kind === 'ended' && end.status === 'success') takeSuccess(end.isShown)
      onPaymentEnd?.(end)
    },
  })
  const { sale, isPricing, isPaying } = offers
  const isAtOffer = () => run.usePurchase.getState().stage === 'method'

  function close() {
    setPostponed(null)
    offers.close()
  }

  function takeSuccess(isShown: boolean) {
    onPaid()
    if (isShown) return
    notifier.toast(CASHIER_TOASTS.success)
    // Who has paid must not be asked to pay again.
    if (!isAtOffer()) return
    close()
    options.onPaidUnseen?.()
  }

  async function askPrice(order: Order, isWanted: () => boolean): Promise<Pricing<Order & OfferSale>> {
    const intent = intentOf(order)
    const { readiness } = latest.current
    const tellPaid = () => takeSuccess(false)
    const mayPay = async () => (await options.mayHandOff?.(order)) ?? true
    // Why the user can't buy it may be over by the time that the server has answered.
    const sellElsewhere = async (): Promise<Pricing<never>> =>
      latest.current.isOnlyPriced
        ? { kind: 'dropped' }
        : sellInMiniProgram({ run, intent, isWanted, mayPay, refusalText, tellPaid })
    setPostponed(null)
    if (readiness.handoffWithoutGrant) return sellElsewhere()
    if (!readiness.ctaEnabled || !readiness.options) {
      void readiness.refresh()
      return { kind: 'dropped' }
    }

    const { generation } = readiness
    // One purchase, however often its price is asked for.
    const asked: Partial<OfferSale> = postponed?.order === order ? postponed : order
    const { paymentFlowId = newPaymentFlowId() } = asked
    const report = (event: Pick<PaymentTelemetryInput, 'stage' | 'outcome' | 'reasonCode' | 'error'>) =>
      reportStep({ ...event, paymentFlowId, intentType: intent.intentType })
    report({ stage: 'entry', outcome: 'started' })
    if (isBlocked) {
      report({ stage: 'environment', outcome: 'unavailable', reasonCode: 'PAYMENT_BLOCKED_BY_SURFACE' })
      return { kind: 'dropped' }
    }

    const priced = await priceOffer({
      request: options.previewRequestOf?.(order) ?? { requestType: 'single_intent', intent },
      context: { ...readiness.options, paymentFlowId },
      findOffer(preview) {
        options.onPreview?.(preview, order)
        return findOffer(preview, order)
      },
      isCurrent: () => isWanted() && readiness.isGenerationCurrent(generation),
      report,
    })
    switch (priced.kind) {
      case 'priced':
        return { kind: 'priced', sale: { ...order, preview: priced.offer, generation, paymentFlowId } }
      case 'outdated':
        if (isWanted()) setPostponed({ order, paymentFlowId })
        return { kind: 'dropped' }
      case 'refused':
        if (needsHandoff(priced.signal)) return sellElsewhere()
        return { kind: 'refused', reason: refusalText(priced.signal.error) }
    }
  }

  useEffect(() => {
    if (!readiness.ctaEnabled || isPricing || isPaying) return
    const { generation } = readiness
    const isOutdated = sale !== null && sale.generation !== generation && isAtOffer()
    if (postponed) void offers.order(postponed.order)
    else if (isOutdated && repricedGeneration.current !== generation) {
      repricedGeneration.current = generation
      void offers.priceAgain(sale)
    }
  })

  return {
    ...offers,
    close,
    /** The user has seen that it is paid: makes room for the next purchase. */
    finish(toast: string) {
      close()
      void readiness.refresh()
      notifier.toast(toast)
    },
  }
}

function reportStep(event: Omit<PaymentTelemetryInput, 'sourceNode' | 'platform'>) {
  sendPaymentEvent({ ...event, sourceNode: 'page', platform: paymentClientPlatform(shellEnvironment()) })
}
