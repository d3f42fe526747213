import type { OfferCheckout } from '@/api/commerce/parseOfferCheckout.ts'
import type { PaymentRequestContext } from '@/shared/payments/PaymentContext.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PaymentPresentation } from '@/shared/payments/PaymentPresentation.ts'
import type { NextAction } from '@/shared/payments/paymentMethods.ts'
import type { PaymentLauncher } from './PaymentLauncher.ts'
import type { PaymentResult, PaymentResultStatus } from './PaymentResult.ts'
import type { ConfirmationOptions } from './pollPaymentStatus.ts'
import { type CheckoutRequest, PresentationDriftError, runCheckoutAttempt } from './runCheckoutAttempt.ts'

const PROVIDER_LAUNCH_TIMEOUT_MS = 15_000
const STATUS_POLL_MAX_ATTEMPTS = 10

/** A priced offer that the user has agreed to. */
export interface PurchaseOrder {
  intent: PaymentIntent
  /** Of the chosen payment method, like the next two. */
  previewFingerprint: string
  presentation: PaymentPresentation
  nextAction?: NextAction
  /** Of the renewal terms that the user accepted. */
  termsVersion?: string | null
  /** What the price was asked under, with the number that `launcher` gives this context. */
  context: PaymentRequestContext
  generation: number
  launcher: PaymentLauncher
}

export interface OrderOptions extends ConfirmationOptions {
  idempotencyKey: string
  checkout(request: CheckoutRequest, context: PaymentRequestContext): Promise<OfferCheckout>
  /** Stores the server's answer before the provider takes the screen. */
  onCheckout?(checkout: OfferCheckout): void
}

/** The price belongs to a context that is gone. */
export class ContextRotatedError extends Error {
  override readonly name = 'ContextRotatedError'
}

/** Nothing was launched: ask for the price again, and let the user agree to it. */
export const isPriceOutdated = (error: unknown) =>
  error instanceof ContextRotatedError || error instanceof PresentationDriftError

/** Proof, checkout, provider, the server's word: and `launcher` knows how it ended. */
export async function payOrder(order: PurchaseOrder, options: OrderOptions): Promise<PaymentResult> {
  const { launcher, generation, context } = order
  const { idempotencyKey, checkout, onCheckout, confirmPayment } = options
  const { launchProof } = await freshProof(order)
  let isCheckedOut = false

  function finish(status: PaymentResultStatus, paymentTransactionId?: string) {
    if (status === 'cancel') launcher.finishLaunch('explicit_cancel', paymentTransactionId)
    else if (status === 'success') launcher.settleServerTruth('success')
    // Who waits for goods has asked long enough: the next purchase needn't wait for them.
    else if (status === 'fail' || confirmPayment) launcher.settleServerTruth('failed')
    else launcher.finishLaunch('outcome_unknown')
  }

  try {
    const result = await runCheckoutAttempt<CheckoutRequest>(
      {
        ...options,
        offerCheckout: request => checkout(request, context),
        expectedPresentation: order.presentation,
        beforeRedirect(answer) {
          onCheckout?.(answer)
          isCheckedOut = true
        },
        launchClient: clientLaunch => launcher.launch({ clientLaunch, generation }),
        async onAwaitingConfirmation(paymentTransactionId) {
          launcher.finishLaunch('outcome_unknown')
          await options.onAwaitingConfirmation?.(paymentTransactionId)
        },
        providerLaunchTimeoutMs: PROVIDER_LAUNCH_TIMEOUT_MS,
        statusPollMaxAttempts: STATUS_POLL_MAX_ATTEMPTS,
      },
      {
        intent: order.intent,
        previewFingerprint: order.previewFingerprint,
        idempotencyKey,
        ...(order.termsVersion && { termsVersion: order.termsVersion }),
        ...(launchProof !== undefined && { launchProof }),
      },
    )
    finish(result.status, result.paymentTransactionId)
    return result
  } catch (error) {
    if (isCheckedOut) finish('pending')
    throw error
  }
}

async function freshProof({ launcher, generation }: PurchaseOrder) {
  const isCurrent = () => launcher.isGenerationCurrent(generation)
  if (!isCurrent()) throw new ContextRotatedError()
  const proof = await launcher.freshCheckoutProof().catch(error => {
    throw isCurrent() ? error : new ContextRotatedError()
  })
  if (proof.generation !== generation || !isCurrent()) throw new ContextRotatedError()
  return proof
}
