import { numberOf, optionalText, textFields, textOf, wordsOf } from '@/shared/looseFields.ts'
import { asPlainObject, isPlainObject, type PlainObject } from '@/shared/values.ts'
import type { SubscriptionOverview } from './membershipEndpoints.ts'

/** Throws where there is no answer at all: it would read like no membership. */
export function parseSubscriptionOverview(body: unknown): SubscriptionOverview {
  if (!isPlainObject(body)) throw new TypeError('The subscription is no object')
  const subscription = asPlainObject(body.subscription)
  const plan = asPlainObject(body.plan)
  return {
    ...(body as SubscriptionOverview),
    subscription: subscription && {
      ...textFields(subscription, ['id', 'status']),
      currentPeriodEnd: optionalText(subscription.currentPeriodEnd),
    },
    plan: plan && {
      ...textFields(plan, ['slot', 'skuTitle']),
      months: numberOf(plan.months),
      currentPeriodEnd: optionalText(plan.currentPeriodEnd),
      pending: parsePending(asPlainObject(plan.pending)),
    },
  }
}

/** Nothing else may be bought until then, also where nobody says what it changes to. */
const parsePending = (pending: PlainObject | null) =>
  pending && { effectiveAt: textOf(pending.effectiveAt), skuTitle: wordsOf(pending.skuTitle) || '新档位' }
