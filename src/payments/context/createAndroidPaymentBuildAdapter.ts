/*
 * Obtains a short-lived payment grant on an Android phone and starts WeChat payments under it. A
 * context is acquired in stages: platform and version, then whether app pay is available, then an
 * authorisation code from WeChat, which the transport exchanges for a grant. A failed check or
 * grant request gives an unavailable context, whereas the proof and the launch throw when their
 * conditions don't hold. A launch tells only whether the user cancelled; anything else is left
 * open.
 */
import type { ClientLaunch, LaunchType } from '@/api/commerce/parseClientLaunch.ts'
import { currentNativePlatform } from '@/platform/shell/currentNativePlatform.ts'
import {
  type AppPayAvailability,
  publishAppPayAvailability,
  readAppPayAvailability,
} from '@/platform/wechat/appPayAvailability.ts'
import { nativeWechatBridge, type WechatBridge } from '@/platform/wechat/nativeWechatBridge.ts'
import { clock } from '@/shared/clock.ts'
import type { PaymentContext, ReadyPaymentContext } from '@/shared/payments/PaymentContext.ts'
import { parseAppPayLaunchParams } from '@/shared/payments/wechatAppPay.ts'
import { isNonBlankString } from '@/shared/values.ts'
import type { ContextGrantRequest } from './issuePaymentContextGrant.ts'
import { parseContextGrant, unavailableContext } from './parseContextGrant.ts'

export interface LaunchObservation {
  /**
   * Copied from the launch that was handed in, so that `runCheckoutAttempt` can check that the
   * answer belongs to it.
   */
  paymentTransactionId: string
  launchType: LaunchType
  /** A provider's own "paid" proves nothing: only the server's status does. */
  outcome: 'explicit_cancel' | 'outcome_unknown'
}

/** How payments work in one build of the app. */
export interface PaymentBuildAdapter {
  buildTarget: 'android_app'
  /** Resolves to an unavailable context rather than rejecting. */
  acquireContext(options: { flow: string; forceRefresh?: boolean }): Promise<PaymentContext>
  freshCheckoutProof(options: {
    context: ReadyPaymentContext
  }): Promise<{ surface: ReadyPaymentContext['surface']; launchProof?: unknown }>
  launch(options: { context: ReadyPaymentContext; clientLaunch: ClientLaunch }): Promise<LaunchObservation>
}

/** A grant that runs out sooner would leave no time to pay. */
export const GRANT_MIN_REMAINING_MS = 60_000
/**
 * The first authorisation, and one more if its grant has too little time left.
 */
const MAX_AUTHORISATIONS = 2

interface AndroidPaymentDeps {
  transport: { issue(body: ContextGrantRequest): Promise<unknown> }
  clientPaymentVersion(): string
  now?(): number
  platform?(): string
  bridge?: WechatBridge
  probeAppPay?(): Promise<AppPayAvailability>
}

/** Pays in the WeChat app, which also vouches for the device. */
export function createAndroidPaymentBuildAdapter({
  transport,
  clientPaymentVersion,
  now = clock.now,
  platform = currentNativePlatform,
  bridge = nativeWechatBridge,
  probeAppPay = readAppPayAvailability,
}: AndroidPaymentDeps): PaymentBuildAdapter {
  // A rejected request becomes null and is then treated like a malformed answer, so callers have a
  // single failure to handle.
  const requestGrant = async (body: ContextGrantRequest): Promise<ReadyPaymentContext | null> =>
    parseContextGrant(await transport.issue(body).catch(() => null))

  async function authorizedContext(version: string): Promise<PaymentContext> {
    // Only a valid grant with too little time left leads to another turn, which needs a new code.
    // A declined authorisation or a null grant ends the loop at once.
    for (let tries = 0; tries < MAX_AUTHORISATIONS; tries++) {
      const authorisation = await bridge.authorize()
      if (authorisation.outcome !== 'success') break
      const context = await requestGrant({
        authCode: authorisation.authCode,
        clientPaymentVersion: version,
      })
      if (!context) break
      if (Date.parse(context.expiresAt) - now() >= GRANT_MIN_REMAINING_MS) return context
    }
    return unavailableContext()
  }

  return {
    buildTarget: 'android_app',

    async acquireContext() {
      // These checks come before the probe: on another platform or without a version, nothing is
      // published and WeChat isn't opened.
      if (platform() !== 'android') return unavailableContext('PAYMENT_CONTEXT_SURFACE_UNAVAILABLE')
      const version = clientPaymentVersion()
      if (!isNonBlankString(version)) return unavailableContext('CLIENT_UPGRADE_REQUIRED')

      const appPay = await probeAppPay()
      // Published before the branches below, so that an unavailable WeChat is made known too.
      publishAppPayAvailability(appPay)
      if (appPay.available) return authorizedContext(version)
      if (appPay.reasonCode !== 'app_id_missing') return unavailableContext()
      // This grant needs no authorisation code and isn't held to `GRANT_MIN_REMAINING_MS`: one
      // with a second left is returned as ready.
      return (
        (await requestGrant({ handoffOnly: true, clientPaymentVersion: version })) ?? unavailableContext()
      )
    },

    async freshCheckoutProof({ context }) {
      if (context.surface !== 'native_shell') {
        throw new Error('[payment.android] checkout proof requires the verified native_shell surface')
      }
      return { surface: context.surface }
    },

    async launch({ context, clientLaunch }) {
      const { launchType, paymentTransactionId } = clientLaunch
      if (platform() !== 'android' || context.surface !== 'native_shell' || launchType !== 'wechat_app') {
        throw new Error('[payment.android] only the server-issued wechat_app launch is supported')
      }
      // Parsed before the bridge is called, so malformed parameters, such as a set with an extra
      // key, don't reach WeChat.
      const params = parseAppPayLaunchParams(clientLaunch.appPay)
      if (!params) throw new Error('[payment.android] malformed server-issued APP Pay launch')
      const status = await bridge.appPay(params)
      // "fail" counts as unknown too, so a checkout launched through `launchClient` goes on to
      // poll the server's status instead of ending there.
      const outcome = status === 'cancel' ? 'explicit_cancel' : 'outcome_unknown'
      return { paymentTransactionId, launchType, outcome }
    },
  }
}
