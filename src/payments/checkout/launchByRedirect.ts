/*
 * Sends the user to a provider's page through the caller's bridge and reports the step as payment
 * events. A redirect that rejects is reported as a launch failure and rethrown, so the caller
 * still has to handle it.
 */
import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import { buildPaymentResult, type PaymentResult } from './PaymentResult.ts'
import {
  emitLaunchFailure,
  emitPaymentEvent,
  emitTerminalOutcome,
  type PaymentEventOptions,
} from './paymentEvents.ts'

interface RedirectOptions extends PaymentEventOptions {
  bridge: { redirect(url: string): Promise<void> }
}

/** Leaves for the provider's own payment page. */
export async function launchByRedirect(
  options: RedirectOptions,
  clientLaunch: ClientLaunch,
  url: string,
): Promise<PaymentResult> {
  const { paymentTransactionId, launchType } = clientLaunch
  try {
    await options.bridge.redirect(url)
  } catch (error) {
    emitLaunchFailure(options, clientLaunch, error)
    throw error
  }
  emitPaymentEvent(options, {
    stage: 'provider_launch',
    outcome: 'succeeded',
    paymentTransactionId,
    launchType,
  })
  // The status 'redirect' says only that the page was left: it is no word on whether anything was
  // paid.
  const result = buildPaymentResult('redirect', paymentTransactionId)
  emitTerminalOutcome(options, result)
  return result
}
