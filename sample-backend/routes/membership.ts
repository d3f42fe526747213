/*
 * Serves the membership and credit pages from the account's wallet. Reads combine the membership
 * with its matching sample offer and report credits as strings, split by where they came from.
 * Writes are few: a downgrade is noted on the membership as pending, and cancelling renewal clears
 * one flag. A pending change blocks both new quotes and further downgrades until it is gone.
 * Account switches can force reminders, a pending change or slow delivery without touching the
 * wallet.
 */
import { type Context, Hono } from 'hono'
import type { CreditLedgerPage } from '@/api/commerce/parseCredits.ts'
import { SLOT_TIERS } from '@/shared/memberTier.ts'
import type { LowBalanceReminder } from '@/shared/payments/lowBalanceReminder.ts'
import { offerOfMembership, upgradeQuote } from '../commerce/pricing.ts'
import { creditsOf } from '../commerce/Wallet.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { cursorPage } from '../core/paging.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { daysAgo } from '../core/sampleTime.ts'
import { SUBSCRIPTION_OFFERS } from '../samples/offers.ts'

/**
 * Grant sources that count as gifts. The account balances, the free subsidy and its expiry list
 * share this list, so a new gift source added here reaches all of them.
 */
const GIVEN = ['signup', 'promotion'] as const
/**
 * Keyed by cycleMonths. An offer with a new cycle length needs an entry here, because the
 * downgrade title puts the looked-up name straight into its text.
 */
const TERM_NAMES = new Map([
  [1, '月付'],
  [3, '季付'],
  [12, '年付'],
])

export const membershipRoutes = new Hono<BackendEnv>()
  .get('/billing/subscription', c => c.json(subscriptionOf(c)))
  .get('/subscription/upgrade-quote', c => {
    const account = c.get('account')
    const wanted = c.req.query('target')
    const current = offerOfMembership(account)
    // The target may be a product type instead of an offer id. The type alone doesn't fix a term,
    // so the member's current cycle is used, or one month without a membership.
    const ofTier = SUBSCRIPTION_OFFERS.find(
      one => one.productType === wanted && one.cycleMonths === (current?.cycleMonths ?? 1),
    )
    // An exact offer id wins over a match by product type.
    const target = SUBSCRIPTION_OFFERS.find(one => one.id === wanted) ?? ofTier
    // Checked before the target, so a pending change is reported even when the requested plan is
    // unknown.
    refusePendingSwitch(c)
    if (!target) throw refusal(404, 'BILLING_SUBSCRIPTION_UPGRADE_UNAVAILABLE', '这个档位暂不可选')
    // An equal rank is refused too, so changing the term within one rank is no upgrade. Without a
    // membership there is nothing to upgrade from.
    if (!current || target.rank <= current.rank)
      throw refusal(409, 'BILLING_SUBSCRIPTION_UPGRADE_NOT_APPLICABLE', '当前档位权益已高于该档,无需升级')
    return c.json<Answer<'getSubscriptionUpgradeQuote'>>(upgradeQuote(account, target))
  })
  .post('/billing/subscription/downgrade', async c => {
    const { wallet } = c.get('account')
    const { membership } = wallet
    const body = await readBody(c)
    const plan = requiredText(body, 'newPlanId')
    // Takes the first offer that matches either the plan id or the SKU id; newPlanId must be
    // present even when the SKU id would be enough.
    const target = SUBSCRIPTION_OFFERS.find(one => one.planId === plan || one.id === body.targetOrgSkuId)
    if (!membership || !target) throw refusal(404, 'BILLING_SUBSCRIPTION_NOT_FOUND', '没有可更改的会员')
    refusePendingSwitch(c)
    // Nothing changes for the member yet: the current offer stays in place, and the new title is
    // recorded with the end of the paid period as its start.
    membership.pending = {
      effectiveAt: membership.currentPeriodEnd,
      skuTitle: `${target.title} ${TERM_NAMES.get(target.cycleMonths)}`,
    }
    return c.json(subscriptionOf(c))
  })
  .post('/billing/subscription/auto-renew/cancel', c => {
    const { membership } = c.get('account').wallet
    if (!membership) throw refusal(404, 'BILLING_SUBSCRIPTION_NOT_FOUND', '没有可更改的会员')
    membership.renewsItself = false
    return c.json({ ok: true })
  })
  .get('/billing/renewal-reminder', c => {
    const account = c.get('account')
    const { membership } = account.wallet
    // Comparing with false lets an account without a membership through, and it then gets the
    // "lapsed" kind. A member who has cancelled renewal gets no reminder.
    const isDue = account.switches.value('reminders') === 'renewal' && membership?.renewsItself !== false
    // Without a membership the period ended three days ago, and without an offer the price falls
    // back to 1990 cents, which is 19.90 CNY.
    const reminder = {
      kind: membership ? 'upcoming_charge' : 'lapsed',
      periodEnd: membership?.currentPeriodEnd ?? daysAgo(3, 0),
      amountCents: Number(offerOfMembership(account)?.priceAmount ?? 1990),
      currency: 'CNY',
    }
    return c.json<Answer<'getRenewalReminder'>>({ reminder: isDue ? reminder : null })
  })
  .get('/billing/low-balance-reminder', c => {
    const { switches, wallet } = c.get('account')
    const isDue = switches.value('reminders') === 'lowBalance'
    const reminder: LowBalanceReminder = wallet.membership
      ? { threshold: 'sub_10pct', direction: 'upgrade' }
      : { threshold: 'other_50k', direction: 'subscribe' }
    return c.json<Answer<'getLowBalanceReminder'>>({ reminder: isDue ? reminder : null })
  })
  .get('/billing/account', c => {
    const { wallet } = c.get('account')
    // Each source belongs to one of the three balances, so adding them up counts no credit twice.
    const account = {
      balanceCredits: String(creditsOf(wallet, 'recharge', 'referral')),
      expiringCredits: String(creditsOf(wallet, ...GIVEN)),
      subscriptionCredits: String(creditsOf(wallet, 'subscription')),
    }
    return c.json<Answer<'getMyBillingAccount'>>({ account })
  })
  .get('/billing/recharge-config', c =>
    c.json<Answer<'getPaymentRechargeConfig'>>({ balanceCapCredits: '1000000' }),
  )
  .get('/billing/history', c => {
    // A missing or unreadable number falls back to 0 and 20. A limit of 0 also becomes 20, because
    // zero is falsy.
    const [offset, limit] = [Number(c.req.query('offset')) || 0, Number(c.req.query('limit')) || 20]
    return c.json<Answer<'getMyBillingHistory'>>({
      items: c.get('account').wallet.orders.slice(offset, offset + limit),
    })
  })
  .get('/credits/summary', c => c.json(creditSummary(c)))
  .get('/credits/ledger', c => {
    const { wallet } = c.get('account')
    const query = c.req.query()
    // The subscription line has its own log; any other value of the line parameter gets the
    // grants.
    if (query.line === 'subscription')
      return c.json<CreditLedgerPage<'subscription'>>(cursorPage(wallet.membershipLog, query))
    // Shows what was granted, not what is left: remaining is taken out, and credits become strings
    // as in the other answers.
    const entries = wallet.credits.map(({ remaining: _, credits, ...grant }) => ({
      ...grant,
      credits: String(credits),
    }))
    return c.json<CreditLedgerPage<'grant'>>(cursorPage(entries, query))
  })

type Call = Context<BackendEnv>

/**
 * Throws when the switch is on or the membership holds a pending change, so callers must run it
 * before they store a new one.
 */
function refusePendingSwitch(c: Call) {
  const { switches, wallet } = c.get('account')
  if (switches.isOn('planSwitchPending') || wallet.membership?.pending)
    throw refusal(409, 'BILLING_PENDING_PLAN_SWITCH_EXISTS', '已有变更在处理中,请稍后再试')
}

function subscriptionOf(c: Call): Answer<'getMySubscription'> {
  const account = c.get('account')
  const { membership } = account.wallet
  const offer = offerOfMembership(account)
  // No membership counts as not renewing, so status and canCancel stay in step for every account.
  const renewsItself = membership?.renewsItself === true
  const autoRenew = {
    status: renewsItself ? ('active' as const) : ('off' as const),
    signIntentExpiresAt: null,
    canCancel: renewsItself,
    canDowngrade: membership !== null && !membership.pending,
  }
  // Renewal details are sent even without a plan, so the client finds autoRenew in both shapes of
  // the answer.
  if (!membership || !offer) return { subscription: null, plan: null, autoRenew }
  const { currentPeriodEnd, pending } = membership
  return {
    subscription: { id: membership.id, status: 'active', currentPeriodEnd },
    plan: {
      slot: offer.productType,
      skuTitle: offer.title,
      months: offer.cycleMonths,
      currentPeriodEnd,
      pending,
    },
    autoRenew,
    allowanceDeliveryStatus: account.switches.isOn('benefitsProcessing') ? 'processing' : 'applied',
  }
}

function creditSummary(c: Call): Answer<'getMyCreditsSummary'> {
  const account = c.get('account')
  const { wallet } = account
  const { membership } = wallet
  const offer = offerOfMembership(account)
  const total = Number(offer?.monthlyCredits ?? 0)
  const own = wallet.credits.filter(grant => grant.source !== 'subscription')
  // One entry per gift grant that still has credits and an expiry date. Used-up grants and those
  // without a date drop out through the empty array.
  const expiries = own.flatMap(({ source, remaining, expiresAt }) =>
    GIVEN.some(one => one === source) && remaining > 0 && expiresAt ? { expiresAt } : [],
  )
  // The tier is "free" without an offer or when its product type has no tier. Used credits are the
  // monthly amount less what is left: 1000 with 300 left gives 700, and 1200 left gives 0 rather
  // than a negative number.
  return {
    memberTier: (offer && SLOT_TIERS[offer.productType]) ?? 'free',
    subscription:
      membership && offer
        ? {
            planName: offer.title,
            totalCredits: String(total),
            usedCredits: String(Math.max(0, total - creditsOf(wallet, 'subscription'))),
            periodEnd: membership.currentPeriodEnd,
          }
        : null,
    nonSubscription: {
      totalCredits: String(creditsOf(wallet, ...GIVEN, 'recharge', 'referral')),
      byType: {
        freeSubsidy: {
          credits: String(creditsOf(wallet, ...GIVEN)),
          expiries,
        },
        recharge: { credits: String(creditsOf(wallet, 'recharge')) },
        referral: { credits: String(creditsOf(wallet, 'referral')) },
      },
    },
  }
}
