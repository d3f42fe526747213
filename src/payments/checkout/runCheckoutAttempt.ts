import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import type { OfferCheckout } from '@/api/commerce/parseOfferCheckout.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PaymentPresentation } from '@/shared/payments/PaymentPresentation.ts'
import { paymentStatusOutcome } from '@/shared/payments/paymentStatus.ts'
import type { LaunchObservation } from '../context/createAndroidPaymentBuildAdapter.ts'
import { type BridgeLaunchOptions, launchViaBridge } from './launchViaBridge.ts'
import { buildPaymentResult, type PaymentResult } from './PaymentResult.ts'
import { emitLaunchFailure, emitPaymentEvent, emitTerminalOutcome } from './paymentEvents.ts'
import { finishByStatusPoll } from './pollPaymentStatus.ts'
import { raceLaunchTimeout } from './raceLaunchTimeout.ts'

export interface CheckoutRequest {
  intent: PaymentIntent
  /** Of the priced offer that the user confirmed. */
  previewFingerprint: string
  /** The same for every try of one purchase, so that it is charged once. */
  idempotencyKey: string
  termsVersion?: string | null
  launchProof?: unknown
}

export interface CheckoutAttemptOptions<Request = CheckoutRequest> extends BridgeLaunchOptions {
  offerCheckout(request: Request): Promise<OfferCheckout>
  /** The price and channel that the user saw: with any other, nothing is launched. */
  expectedPresentation: PaymentPresentation
  /** Stores the answer. The provider takes the screen after it, and we may not come back. */
  beforeRedirect?(checkout: OfferCheckout): Promise<void> | void
  /** Without it the launch goes through `bridge`. */
  launchClient?(clientLaunch: ClientLaunch): Promise<LaunchObservation>
}

/** The server asks another price, or another way to pay, than the user has agreed to. */
export class PresentationDriftError extends Error {
  override readonly name = 'PresentationDriftError'
  readonly code = 'PRESENTATION_DRIFT'
  /** It is the price of an earlier checkout, whose payment is still open. */
  readonly isReused: boolean

  constructor(isReused: boolean) {
    super('payment presentation drifted before checkout launch')
    this.isReused = isReused
  }
}

/**
 * One checkout, from the request to what the server says of it. A provider's own "paid" or "failed" decides nothing.
 * Rejects with a `PresentationDriftError` when the price has changed: nothing is stored or launched then.
 */
export async function runCheckoutAttempt<Request>(
  options: CheckoutAttemptOptions<Request>,
  request: Request,
): Promise<PaymentResult> {
  const checkout = await requestCheckout(options, request)
  const { paymentTransactionId, clientLaunch, presentation } = checkout
  if (JSON.stringify(presentation) !== JSON.stringify(options.expectedPresentation)) {
    const reasonCode = 'PRESENTATION_DRIFT'
    emitPaymentEvent(options, { stage: 'terminal', outcome: 'failed', paymentTransactionId, reasonCode })
    throw new PresentationDriftError(checkout.outcome === 'reused')
  }
  await options.beforeRedirect?.(checkout)

  if (!clientLaunch) return readResult(options, paymentTransactionId)
  return options.launchClient
    ? launchViaClient(options, options.launchClient, clientLaunch)
    : launchViaBridge(options, clientLaunch)
}

async function requestCheckout<Request>(options: CheckoutAttemptOptions<Request>, request: Request) {
  emitPaymentEvent(options, { stage: 'checkout', outcome: 'started' })
  const checkout = await options.offerCheckout(request).catch(error => {
    emitPaymentEvent(options, { stage: 'checkout', outcome: 'failed', error })
    throw error
  })
  const { outcome, paymentTransactionId, clientLaunch } = checkout
  emitPaymentEvent(options, {
    stage: 'checkout',
    outcome: outcome === 'reused' ? 'reused' : 'succeeded',
    paymentTransactionId,
    ...(clientLaunch && { launchType: clientLaunch.launchType }),
  })
  return checkout
}

/** Nothing to launch, so nobody has to be waited for. */
async function readResult<Request>(
  options: CheckoutAttemptOptions<Request>,
  paymentTransactionId: string,
): Promise<PaymentResult> {
  const status = options.confirmPayment
    ? await options.confirmPayment(paymentTransactionId)
    : paymentStatusOutcome(await options.getStatus(paymentTransactionId))
  const result = buildPaymentResult(status, paymentTransactionId)
  emitTerminalOutcome(options, result)
  return result
}

async function launchViaClient<Request>(
  options: CheckoutAttemptOptions<Request>,
  launchClient: NonNullable<CheckoutAttemptOptions['launchClient']>,
  clientLaunch: ClientLaunch,
): Promise<PaymentResult> {
  const { paymentTransactionId, launchType } = clientLaunch
  const launch = { stage: 'provider_launch', paymentTransactionId, launchType } as const
  emitPaymentEvent(options, { ...launch, outcome: 'started' })

  const observation = await raceLaunchTimeout(options, async () => {
    const answer = await launchClient(clientLaunch)
    if (answer.paymentTransactionId === paymentTransactionId && answer.launchType === launchType)
      return answer
    throw new Error('build adapter launch observation does not match server-issued launch')
  }).catch(error => {
    emitLaunchFailure(options, clientLaunch, error)
    throw error
  })

  if (observation === 'timeout') {
    emitPaymentEvent(options, { ...launch, outcome: 'pending', reasonCode: 'provider_bridge_timeout' })
  } else if (observation.outcome === 'explicit_cancel') {
    emitPaymentEvent(options, { ...launch, outcome: 'cancelled' })
    const result = buildPaymentResult('cancel', paymentTransactionId)
    emitTerminalOutcome(options, result)
    return result
  } else {
    emitPaymentEvent(options, { ...launch, outcome: 'pending' })
  }
  return finishByStatusPoll(options, paymentTransactionId)
}
