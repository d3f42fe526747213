/** Names a payment's journey through requests and telemetry. */
export const isPaymentFlowId = (value: unknown): value is string =>
  typeof value === 'string' && /^[0-9a-f]{32}$/.test(value)

export function normalizePaymentFlowId(text: string | null | undefined): string | null {
  const id = text?.trim()
  return isPaymentFlowId(id) ? id : null
}

/** Null for an id that our server can't have issued. */
export function normalizePaymentTransactionId(text: string | null | undefined): string | null {
  const id = text?.trim()
  return id && /^[0-9a-hjkmnp-tv-z]{26}$/i.test(id) ? id : null
}

/** The server takes a repeated key for the same purchase. */
export const isIdempotencyKey = (value: unknown): value is string =>
  typeof value === 'string' && value.length >= 1 && value.length <= 128
