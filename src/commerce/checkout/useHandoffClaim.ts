/*
 * Exchanges a hand-off token for the payment behind it and keeps the outcome as one tagged state.
 * The effect waits until readiness has both a ready context and options, then sends the claim. A
 * rejection goes through `failedClaim`, which sorts it by the code in the error body. `claimAgain`
 * puts the state back to loading, which sets the effect off once more.
 */
import { useEffect, useRef, useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { ClaimedPaymentHandoff } from '@/api/commerce/paymentEndpoints.ts'
import { failureWords } from '@/api/failures/failureWords.ts'
import { httpErrorBodyCode } from '@/api/failures/httpErrorBody.ts'
import type { PaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { textOf } from '@/shared/looseFields.ts'
import { asPlainObject, isPositiveCount } from '@/shared/values.ts'

export type HandoffProduct = ClaimedPaymentHandoff['product']

type HandoffClaim =
  | { kind: 'loading' }
  | { kind: 'claimed'; handoff: ClaimedPaymentHandoff }
  | { kind: 'expired' }
  | { kind: 'unavailable' }
  /** Someone else began the payment. */
  | { kind: 'actor_mismatch'; product: HandoffProduct | null }
  | { kind: 'failed'; message: string }

export const HANDOFF_FAILED_TEXT = '支付未完成,请稍后重试'

/** Takes a payment over that was begun elsewhere, as soon as one can be made here. */
export function useHandoffClaim(token: string, { state, options }: PaymentReadiness) {
  const [claim, setClaim] = useState<HandoffClaim>({ kind: 'loading' })
  // The claim stays 'loading' while the request is under way, so a change of readiness or token
  // could run the effect again. This ref stops a second request in that time.
  const isStarted = useRef(false)
  const isReady = state === 'context_ready' && options !== undefined

  useEffect(() => {
    if (!isReady || claim.kind !== 'loading' || isStarted.current) return
    isStarted.current = true
    quietCommerceClient
      .claimPaymentHandoff(token)
      .then((handoff): HandoffClaim => ({ kind: 'claimed', handoff }), failedClaim)
      .then(setClaim)
  }, [isReady, claim, token])

  return {
    claim,
    claimAgain() {
      // Clear the ref before the state: the new object changes the effect's dependency even if the
      // kind was already 'loading', and the effect would return early if the ref were still set.
      isStarted.current = false
      setClaim({ kind: 'loading' })
    },
  }
}

function failedClaim(error: unknown): HandoffClaim {
  switch (httpErrorBodyCode(error)) {
    case 'PAYMENT_HANDOFF_ACTOR_MISMATCH':
      return { kind: 'actor_mismatch', product: productOf(error) }
    case 'PAYMENT_HANDOFF_NOT_FOUND':
      return { kind: 'unavailable' }
    case 'PAYMENT_HANDOFF_EXPIRED':
      return { kind: 'expired' }
    default:
      return { kind: 'failed', message: failureWords(error, HANDOFF_FAILED_TEXT) }
  }
}

/** The refusal may say what was to be paid. */
function productOf(error: unknown): HandoffProduct | null {
  const vars = error instanceof HttpError && asPlainObject(asPlainObject(error.body)?.vars)
  if (!vars) return null
  const title = textOf(vars.productTitle).trim()
  const { purchaseQuantity } = vars
  const isProduct = title !== '' && title.length <= 160 && isPositiveCount(purchaseQuantity)
  // The limits are inclusive: a trimmed title of 160 characters with quantity 10 is returned,
  // while 161 characters or quantity 11 gives null.
  return isProduct && purchaseQuantity <= 10 ? { title, purchaseQuantity } : null
}
