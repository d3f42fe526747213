/*
 * Takes a payment intent and its idempotency key through three awaited steps: createHandoff gets
 * an id, an expiry and a link, remember receives the id and the expiry, and redirect follows the
 * link. Each step waits for the one before, so a rejection ends the run and reaches the caller.
 * Progress goes to observe where one is given.
 */
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PaymentHandoffRecord } from '@/shared/payments/paymentHandoff.ts'
import { isIdempotencyKey } from '@/shared/payments/paymentIds.ts'

export interface HandoffObservation {
  stage: 'create' | 'redirect'
  outcome: 'started' | 'succeeded' | 'failed'
  reasonCode?: string
  handoffId?: string
}

interface HandoffDeps {
  createHandoff(
    intent: PaymentIntent,
    idempotencyKey: string,
  ): Promise<PaymentHandoffRecord & { urlLink: string }>
  remember(record: PaymentHandoffRecord): Promise<void> | void
  redirect(urlLink: string): Promise<void>
  observe?(observation: HandoffObservation): void
}

/** Lets the WeChat mini-program take a payment over. It is remembered before the app is left. */
export async function startPaymentHandoff(
  { createHandoff, remember, redirect, observe }: HandoffDeps,
  intent: PaymentIntent,
  idempotencyKey: string,
): Promise<PaymentHandoffRecord> {
  // Checked ahead of createHandoff: a malformed key creates nothing, and is observed as failed
  // without a started before it.
  if (!isIdempotencyKey(idempotencyKey)) {
    observe?.({ stage: 'create', outcome: 'failed', reasonCode: 'missing_source_idempotency_key' })
    throw new Error('payment handoff requires the originating payment-attempt Idempotency-Key')
  }
  observe?.({ stage: 'create', outcome: 'started' })
  const { handoffId, expiresAt, urlLink } = await createHandoff(intent, idempotencyKey).catch(error => {
    observe?.({ stage: 'create', outcome: 'failed' })
    throw error
  })
  // The link stays out of the record, which is both remembered and returned.
  const record = { handoffId, expiresAt }
  await remember(record)
  observe?.({ stage: 'create', outcome: 'succeeded', handoffId })
  observe?.({ stage: 'redirect', outcome: 'started', handoffId })
  await redirect(urlLink)
  return record
}
