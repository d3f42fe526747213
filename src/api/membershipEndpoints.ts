import { numberOf, optionalText, recordsOf, textFields, textOf, wordsOf } from '@/shared/looseFields.ts'
import { parseLowBalanceReminder } from '@/shared/payments/lowBalanceReminder.ts'
import { asPlainObject, isPlainObject, type PlainObject } from '@/shared/values.ts'
import type { ApiCalls } from './apiCalls.ts'

export interface AutoRenewRecord {
  /** "pending": signing with WeChat isn't confirmed yet. */
  status: 'off' | 'pending' | 'active'
  signIntentExpiresAt: string | null
  canCancel: boolean
  canDowngrade: boolean
}

export interface SubscriptionOverview {
  subscription?: { id: string; status: string; currentPeriodEnd?: string | null } | null
  plan?: {
    /** Product type of the tier. */
    slot: string
    skuTitle?: string
    months?: number
    currentPeriodEnd?: string | null
    /** A change that is already decided. */
    pending?: { effectiveAt: string; skuTitle: string } | null
  } | null
  autoRenew?: AutoRenewRecord
  allowanceDeliveryStatus?: 'processing' | 'blocked' | 'applied'
}

export interface BillingRecord {
  orderNo: string
  type: string
  kind: string
  /** Minor units, as digits or as a number. */
  amountCents: string | number
  /** CNY where it is missing. */
  currency?: string | null
  status: string
  settledAt: string | null
  createdAt: string
}

/** Throws where there is no answer at all: it would read like no membership. */
function parseSubscriptionOverview(body: unknown): SubscriptionOverview {
  if (!isPlainObject(body)) throw new TypeError('The subscription is no object')
  const plan = asPlainObject(body.plan)
  // Without one there is no membership, also where an old plan is told. One that can't be read may be a member's.
  const subscription = body.subscription == null ? null : (asPlainObject(body.subscription) ?? {})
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

const parseBillingHistory = (body: unknown) => ({
  items: recordsOf(asPlainObject(body)?.items).map(
    (record): BillingRecord => ({
      ...(record as unknown as BillingRecord),
      ...textFields(record, ['orderNo', 'type', 'kind', 'status', 'createdAt']),
    }),
  ),
})

/** What the member holds and has paid. */
export function membershipEndpoints({ get }: ApiCalls) {
  return {
    getMySubscription: async () => parseSubscriptionOverview(await get('/v1/me/billing/subscription')),
    getMyBillingHistory: async ({ limit, offset }: { limit?: number; offset?: number } = {}) =>
      parseBillingHistory(await get('/v1/me/billing/history', { query: { limit, offset } })),
    getLowBalanceReminder: async () => ({
      reminder: parseLowBalanceReminder(await get('/v1/me/billing/low-balance-reminder')),
    }),
  }
}
