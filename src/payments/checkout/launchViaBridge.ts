// For builds whose host brings a bridge. Here `payOrder` launches through the payment context.
import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import { pickWechatAppPayParams, type WechatAppPayParams } from '@/shared/payments/wechatAppPay.ts'
import { buildPaymentResult, type PaymentResult, type PaymentResultStatus } from './PaymentResult.ts'
import {
  emitBridgeLaunchOutcome,
  emitLaunchFailure,
  emitPaymentEvent,
  emitTerminalOutcome,
} from './paymentEvents.ts'
import { type ConfirmationOptions, finishByStatusPoll } from './pollPaymentStatus.ts'
import { type AppleIapOptions, purchaseWithAppleIap } from './purchaseWithAppleIap.ts'
import { type LaunchTimeoutOptions, raceLaunchTimeout } from './raceLaunchTimeout.ts'

type BridgeAnswer = 'success' | 'cancel' | 'fail'

interface SignedOrder {
  paymentFlowId?: string
  signData: string
  paySig: string
  signature: string
}

/** How browser, mini-program and iOS shell reach a provider. */
interface PaymentBridge {
  redirect(url: string): Promise<void>
  appPay?(params: WechatAppPayParams): Promise<BridgeAnswer>
  requestVirtualPayment?(order: SignedOrder & { mode: 'short_series_goods' }): Promise<BridgeAnswer>
  requestAppleSubscribeSign?(order: SignedOrder): Promise<BridgeAnswer>
}

/**
 * The bridge is optional in the type, so a host without one is found out at launch and not when
 * compiling.
 */
export interface BridgeLaunchOptions extends ConfirmationOptions, LaunchTimeoutOptions, AppleIapOptions {
  bridge?: PaymentBridge
}

/**
 * Reports the start, lets `launchProvider` reach the provider, and ends in one of two ways. A
 * status such as 'redirect' or 'cancel' is the result at once; 'unconfirmed' leads on to the
 * status poll. Failures of the launch are reported and then rethrown.
 */
export async function launchViaBridge(
  options: BridgeLaunchOptions,
  clientLaunch: ClientLaunch,
): Promise<PaymentResult> {
  const { paymentTransactionId, launchType } = clientLaunch
  try {
    // Thrown inside the `try`, so a missing bridge is reported as a launch failure too, though no
    // 'started' event came before it.
    if (!options.bridge) throw new Error('payment launch bridge is unavailable')
    emitPaymentEvent(options, {
      stage: 'provider_launch',
      outcome: 'started',
      paymentTransactionId,
      launchType,
    })
    const launched = await launchProvider(options, options.bridge, clientLaunch)
    if (launched !== 'unconfirmed') {
      const result = buildPaymentResult(launched, paymentTransactionId)
      emitTerminalOutcome(options, result)
      return result
    }
  } catch (error) {
    emitLaunchFailure(options, clientLaunch, error)
    throw error
  }
  // Outside the `try` on purpose of order: an error while polling comes after the launch, and must
  // not be reported as a launch failure.
  return finishByStatusPoll(options, paymentTransactionId)
}

async function launchProvider(
  options: BridgeLaunchOptions,
  bridge: PaymentBridge,
  clientLaunch: ClientLaunch,
): Promise<PaymentResultStatus | 'unconfirmed'> {
  const { paymentTransactionId, launchType } = clientLaunch
  const launch = { stage: 'provider_launch', paymentTransactionId, launchType } as const
  // Spread into the requests below, so that without a flow id the key is absent, not present with
  // the value undefined.
  const flow = options.paymentFlowId ? { paymentFlowId: options.paymentFlowId } : {}

  // The event follows the redirect: if that rejects, no 'succeeded' is sent, and the `catch` in
  // `launchViaBridge` reports the failure instead.
  async function leaveFor(url: string) {
    await bridge.redirect(url)
    emitPaymentEvent(options, { ...launch, outcome: 'succeeded' })
    return 'redirect' as const
  }

  /** A provider's own "success" is no proof: the server has to confirm it, like silence. */
  async function ask(request: () => Promise<BridgeAnswer>) {
    const answer = await raceLaunchTimeout(options, request)
    if (!answer) throw new Error('payment launch bridge gave no answer')
    emitBridgeLaunchOutcome(options, clientLaunch, answer)
    // Only a cancel is taken at its word. 'fail' becomes 'unconfirmed' just like 'success', so
    // after either of them the server is asked how the payment stands.
    return answer === 'cancel' ? answer : 'unconfirmed'
  }

  // There is no default case: with strict checks, a new launch type that isn't handled here shows
  // up as a compile error, because the function could then end without a status.
  switch (clientLaunch.launchType) {
    case 'stripe_checkout':
      return leaveFor(clientLaunch.url)
    case 'wechat_h5':
      return leaveFor(clientLaunch.h5Url)
    case 'wechat_jsapi':
      throw new Error('provider-neutral checkout does not support JSAPI launch')
    case 'wechat_app': {
      // Taken out of the bridge so that the check still holds inside the arrow function below. It
      // is then called without its object, so an implementation can't rely on `this`.
      const { appPay } = bridge
      if (!appPay) throw new Error('wechat app payment bridge is unavailable')
      const params = pickWechatAppPayParams(clientLaunch.appPay)
      if (!params) throw new Error('wechat app payment params are incomplete')
      return ask(() => appPay(params))
    }
    case 'wechat_xpay_virtual': {
      const { requestVirtualPayment } = bridge
      if (!requestVirtualPayment) throw new Error('xpay virtual payment bridge is unavailable')
      const { mode, signData, paySig, signature } = clientLaunch
      return ask(() => requestVirtualPayment({ mode, ...flow, signData, paySig, signature }))
    }
    case 'wechat_xpay_apple_subscribe': {
      const { requestAppleSubscribeSign } = bridge
      if (!requestAppleSubscribeSign) throw new Error('xpay Apple subscription bridge is unavailable')
      const { signData, paySig, signature } = clientLaunch
      return ask(() => requestAppleSubscribeSign({ ...flow, signData, paySig, signature }))
    }
    case 'apple_iap': {
      // This status doesn't go through `ask`: even 'pending' is returned as it is, and
      // `launchViaBridge` makes it the result without a poll of its own.
      const { status } = await purchaseWithAppleIap(options, clientLaunch)
      emitPaymentEvent(options, { ...launch, outcome: APPLE_OUTCOMES[status] })
      return status
    }
  }
}

/**
 * Translates a status into the wording of the events, e.g. 'cancel' into 'cancelled'. It may stand
 * below its user, as it is read only when a launch runs.
 */
const APPLE_OUTCOMES = {
  cancel: 'cancelled',
  pending: 'pending',
  success: 'succeeded',
  fail: 'failed',
} as const
