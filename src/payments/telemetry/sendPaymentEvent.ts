/*
 * Sends payment telemetry from the app to the server. A reporter made for one purchase merges its
 * context into each event and hands it to `sendPaymentEvent`, which builds the record and posts it
 * without waiting. An event that can't be built is logged, while a request that fails is dropped
 * silently.
 */
import { settings } from '@config/settings'
import { pageStack } from '@/pagestack/pageStack.ts'
import { apiConfig } from '@/platform/http/apiConfig.ts'
import { telemetryUrl } from '@/platform/telemetry/telemetryUrl.ts'
import { isIosShell, type ShellEnvironmentRecord } from '@/platform/wechat/shellEnvironment.ts'
import { hexText } from '@/shared/hexText.ts'
import type { PaymentEvent } from '../checkout/paymentEvents.ts'
import { buildPaymentEvent, type PaymentTelemetryInput } from './buildPaymentEvent.ts'

/** Names one purchase in all its requests and events. */
export const newPaymentFlowId = () => hexText(crypto.getRandomValues(new Uint8Array(16)))

/**
 * The framework is asked before the shell, so "weapp" wins over both. A shell that isn't iOS
 * counts as Android.
 */
export function paymentClientPlatform(environment: ShellEnvironmentRecord): string {
  if (environment.frameworkEnv === 'weapp') return 'weapp'
  if (!environment.shell) return 'h5'
  return isIosShell(environment) ? 'native-ios' : 'native-android'
}

export const paymentEventUrl = (baseUrl: string) => telemetryUrl(baseUrl, 'payment-event')

/** Tells the server about a step of a purchase, and forgets it. Nothing here ever stops a payment. */
export function sendPaymentEvent(input: PaymentTelemetryInput) {
  try {
    // The order of the spread decides who wins: a caller's route replaces that of the top page,
    // but version and release can't be overridden.
    const event = buildPaymentEvent({
      route: pageStack.top()?.fullPath,
      ...input,
      appVersion: settings.appVersion,
      release: settings.releaseId,
    })
    const headers = { 'content-type': 'application/json' }
    // `keepalive` lets the request finish even when the page is left meanwhile.
    const request = { method: 'POST', headers, body: JSON.stringify(event), keepalive: true }
    // The promise isn't awaited, so the surrounding `try` would miss its rejection; it needs a
    // `catch` of its own.
    fetch(paymentEventUrl(apiConfig.baseUrl), request).catch(() => {})
  } catch (error) {
    const { stage, outcome, sourceNode } = input
    const reason = error instanceof Error ? error.message : String(error)
    console.warn('[payment-observability] 遥测事件被丢弃(不影响支付)', { stage, outcome, sourceNode, reason })
  }
}

type ReporterContext = Pick<
  PaymentTelemetryInput,
  'paymentFlowId' | 'platform' | 'intentType' | 'clientPlatform'
>

/** The `onPaymentEvent` of a purchase that is traced. */
export function createPaymentEventReporter(context: ReporterContext) {
  // `pollCount` is taken out so that a 0 can be omitted; the builder would otherwise raise it to
  // 1.
  return ({ pollCount, ...event }: PaymentEvent) =>
    sendPaymentEvent({
      ...context,
      ...event,
      paymentFlowId: event.paymentFlowId ?? context.paymentFlowId,
      ...(pollCount && { pollCount }),
      sourceNode: 'client_core',
    })
}
