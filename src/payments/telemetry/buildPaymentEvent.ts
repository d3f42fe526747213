/*
 * Turns one reported step of a purchase into the flat record that is sent as telemetry. The flow
 * id is checked first, then a code and a message are drawn out of whatever error came along, long
 * values are cut, numbers clamped and empty optional texts dropped. An error's message is cut at
 * the first sensitive word before it goes through the general log redaction.
 */
import { redactLogText } from '@/platform/telemetry/redactLogText.ts'
import { telemetryRoute } from '@/platform/telemetry/telemetryRoute.ts'
import { clock } from '@/shared/clock.ts'
import { isText } from '@/shared/isText.ts'
import { isPaymentFlowId } from '@/shared/payments/paymentIds.ts'
import { asPlainObject } from '@/shared/values.ts'

/** One step of a purchase, as a page or the paying core reports it. */
export interface PaymentTelemetryInput {
  paymentFlowId: string
  stage: string
  outcome: string
  sourceNode: 'page' | 'client_core'
  platform: string
  appVersion?: string
  release?: string
  route?: string
  intentType?: string
  clientPlatform?: string
  launchType?: string
  paymentTransactionId?: string
  reasonCode?: string
  errorCode?: string
  errorMessage?: string
  error?: unknown
  durationMs?: number
  pollCount?: number
  now?(): number
}

export type PaymentTelemetryEvent = ReturnType<typeof buildPaymentEvent>

const MAX_CODE = 96
const MAX_MESSAGE = 512

/** What leaves the device: nothing personal, and of a payment only what names it. */
export function buildPaymentEvent({ now = clock.now, ...input }: PaymentTelemetryInput) {
  const { paymentFlowId, stage, outcome, sourceNode, platform, durationMs, pollCount } = input
  // A malformed flow id throws instead of being dropped, since the event could not be tied to its
  // purchase. `sendPaymentEvent` catches this and logs it.
  if (!isPaymentFlowId(paymentFlowId)) {
    throw new Error('paymentFlowId must be 32 lowercase hex characters')
  }
  const { errorCode, errorMessage } = extractTelemetryError(input.error, input.errorCode, input.errorMessage)
  return {
    paymentFlowId,
    stage,
    outcome,
    sourceNode,
    platform,
    appVersion: (input.appVersion || '0.0.0').slice(0, 32),
    ...filled({
      release: input.release?.slice(0, 64),
      route: telemetryRoute(input.route),
      intentType: input.intentType,
      clientPlatform: input.clientPlatform,
      launchType: input.launchType,
      paymentTransactionId: telemetryTransactionId(input.paymentTransactionId),
      reasonCode: telemetryReasonCode(input.reasonCode),
      errorCode,
      errorMessage,
    }),
    ...(durationMs !== undefined && { durationMs: clamp(durationMs, 0, 600_000) }),
    ...(pollCount !== undefined && { pollCount: clamp(pollCount, 1, 100) }),
    timestamp: new Date(now()).toISOString(),
  }
}

/**
 * Drops empty strings as well as undefined, so an optional key is either absent or holds text.
 * Numbers must not go through here: a duration of 0 is falsy and would be lost.
 */
function filled<Key extends string>(fields: Record<Key, string | undefined>): Partial<Record<Key, string>> {
  return Object.fromEntries(Object.entries(fields).filter(([, text]) => text)) as Partial<Record<Key, string>>
}

/**
 * Cuts off the fraction, then applies the limits: a poll count of 250 within 1 to 100 gives 100, a
 * duration of -1 gives 0.
 */
const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, Math.trunc(value)))

/** A code that can't be read is told as "INVALID": the server then knows that there was one. */
export function telemetryReasonCode(value: string | undefined): string | undefined {
  // Blanks alone get past this check, are trimmed to nothing and then fail the pattern, so they
  // are told as "INVALID".
  if (!value) return undefined
  const code = value.trim().slice(0, MAX_CODE)
  return /^[\w.:-]+$/.test(code) ? code : 'INVALID'
}

/**
 * Unlike a reason code, an id that doesn't fit is left out, not marked. The cut comes before the
 * check, so an overlong id of valid characters is sent shortened.
 */
function telemetryTransactionId(value: string | undefined): string | undefined {
  const id = value?.trim().slice(0, 64)
  return id && /^[\w-]+$/.test(id) ? id : undefined
}

export function extractTelemetryError(error: unknown, givenCode?: string, givenMessage?: string) {
  const failure = asPlainObject(error)
  const body = asPlainObject(failure?.body)
  // A given code wins over the error's own fields, and those over its body. As `??` passes over
  // null and undefined only, an `errno` of 0 is kept and told as "0".
  const code = givenCode ?? failure?.errCode ?? failure?.errno ?? failure?.code ?? body?.code
  const message = [givenMessage, failure?.errMsg, failure?.message, body?.message].find(isText)
  const isCode = typeof code === 'string' || typeof code === 'number'
  return {
    errorCode: isCode ? telemetryReasonCode(String(code)) : undefined,
    errorMessage: message && redactPaymentError(message),
  }
}

/**
 * The word boundaries let whole words count only: "paySignature" does not match by its beginning
 * "paySig".
 */
const SENSITIVE_PAYMENT_WORDS =
  /\b(signData|paySig|signature|wxLoginCode|openid|session_key|access_token|accessToken|refreshToken|authorization|idempotencyKey|Idempotency-Key|Bearer)\b/i

/** Whatever follows a secret's name may be the secret. */
function redactPaymentError(message: string): string {
  // The name goes too: "sent Authorization: Bearer x" becomes "sent [redacted]".
  const { index } = SENSITIVE_PAYMENT_WORDS.exec(message) ?? {}
  return redactLogText(index === undefined ? message : `${message.slice(0, index)}[redacted]`, MAX_MESSAGE)
}
