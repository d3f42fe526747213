/*
 * Builds the calls that change a running subscription: an upgrade quote, a scheduled downgrade,
 * undoing a pending change and stopping the renewal. Downgrade and undo both go through
 * changedSubscription, so the caller gets the new subscription or an error.
 */
import type { SubscriptionSlot } from '@/shared/payments/subscriptionProducts.ts'
import { asPlainObject, isBoundedText, isPlainObject, type PlainObject } from '@/shared/values.ts'
import type { ApiCalls } from '../apiCalls.ts'
import { normalizeUpgradeQuote } from './normalizeUpgradeQuote.ts'

/** Changes of a running membership. Moving up is a purchase and begins with an offer preview. */
export function planChangeEndpoints({ get, post, remove }: ApiCalls) {
  return {
    getSubscriptionUpgradeQuote: async (target: SubscriptionSlot) =>
      normalizeUpgradeQuote(await get('/v1/me/subscription/upgrade-quote', { query: { target } })),
    scheduleSubscriptionDowngrade: async ({
      newPlanId,
      targetOrgSkuId,
    }: {
      newPlanId: string
      targetOrgSkuId?: string
    }) => {
      // The target SKU may be left out, but an empty one is refused like an empty plan id, with
      // the same message.
      if (!isPlanId(newPlanId) || !(targetOrgSkuId === undefined || isPlanId(targetOrgSkuId))) {
        throw new TypeError('subscription plan change requires a non-empty newPlanId')
      }
      return changedSubscription(
        await post('/v1/me/billing/subscription/downgrade', { newPlanId, targetOrgSkuId }),
      )
    },
    cancelPendingSubscriptionChange: async () =>
      changedSubscription(await remove('/v1/me/billing/subscription/pending-change')),
    // Passes the answer on unread, so the caller gets no updated subscription from it.
    cancelAutoRenew: () => post<unknown>('/v1/me/billing/subscription/auto-renew/cancel'),
  }
}

const isPlanId = (value: unknown) => isBoundedText(value, 64)

/**
 * Unwraps the subscription field and throws without one, even though the server may already have
 * made the change. Its inner fields are left unchecked.
 */
function changedSubscription(answer: unknown): PlainObject {
  const subscription = asPlainObject(answer)?.subscription
  if (!isPlainObject(subscription)) throw new TypeError('invalid subscription plan-change response')
  return subscription
}
