/*
 * Fills the wallets of sample accounts: a furnished one with cards, credits, membership, orders
 * and gifts, and a plain one for a new sign-up. The parts of the furnished wallet tell one story
 * and must agree: Basic was opened 31 days ago and raised to Plus 11 days ago, and the orders, the
 * membership log and the credit grants repeat those dates and amounts. Times are relative to now
 * and worked out on each call.
 */
import { REPORT_TYPES } from '@/shared/reports/reportTypes.ts'
import { type CreditGrant, emptyWallet, type Gift, type Order, type Wallet } from '../commerce/Wallet.ts'
import { dayAhead, daysAgo, minutesAgo } from '../core/sampleTime.ts'
import { SUBSCRIPTION_OFFERS } from './offers.ts'

/**
 * Looked up by id in the offers; if no offer has this id, the allowance below is simply empty.
 */
const PLUS_MONTH = SUBSCRIPTION_OFFERS.find(one => one.id === 'sku-plus-1')
/**
 * 19 days ahead, which with the start 11 days ago makes a period of 30 days. The subscription's
 * credits, its cards and the membership all end here.
 */
const periodEnd = () => daysAgo(-19, 0)

/** Grants of every source; the small daily ones make the ledger long enough for a second page. */
function creditGrants(): CreditGrant[] {
  const special = [
    { source: 'signup', credits: 10_000, days: 64, expiresAt: daysAgo(-26, 0), remaining: 2_400 },
    { source: 'recharge', credits: 50_000, days: 48, amountPaidCents: 600, remaining: 12_000 },
    { source: 'referral', credits: 30_000, days: 33, remaining: 30_000 },
    { source: 'subscription', credits: 300_000, days: 11, expiresAt: periodEnd(), remaining: 218_600 },
    { source: 'referral', credits: 30_000, days: 6, remaining: 30_000 },
  ] as const
  // Every third day from 1 to 58 days ago, each lasting 30 days. The grant of day 28 still has 2
  // days to go, while that of day 31 expired yesterday. Only the newest three have credits left.
  const daily = Array.from({ length: 20 }, (_, i) => ({
    source: 'promotion' as const,
    credits: 500,
    days: i * 3 + 1,
    expiresAt: daysAgo(i * 3 + 1 - 30, 0),
    remaining: i < 3 ? 500 : 0,
  }))
  // Sorted from newest to oldest before numbering, so grant-1 is the latest of the 25. days serves
  // only sorting and createdAt and is left out of the result. The hour cycles from 9 to 18.
  return [...special, ...daily]
    .toSorted((a, b) => a.days - b.days)
    .map(({ days, ...grant }, i) => ({
      id: `grant-${i + 1}`,
      createdAt: daysAgo(days, 9 + (i % 10), 12),
      ...grant,
    }))
}

/**
 * Defaults describe a successful purchase of one card; more replaces what differs. The number
 * starts with the order's own day, without dashes, and is settled a minute after creation.
 */
const order = (number: number, days: number, more: Partial<Order>): Order => ({
  orderNo: `TV${dayAhead(-days).replaceAll('-', '')}${number}`,
  type: 'payment',
  kind: 'report_card_purchase',
  amountCents: '1990',
  currency: 'CNY',
  status: 'succeeded',
  settledAt: daysAgo(days, 20, 31),
  createdAt: daysAgo(days, 20, 30),
  ...more,
})

/** One in each status; for a day each could be taken. */
function gifts(): Gift[] {
  // The id is made from the status, so a status may appear only once in the list. By default a
  // gift expires one day after it was created.
  const gift = (status: Gift['status'], days: number, more: Partial<Gift> = {}): Gift => ({
    giftId: `gift-${status}`,
    items: [{ reportType: 'ceming', quantity: 1 }],
    status,
    message: '愿你在自己的名字里，听见好运。',
    createdAt: daysAgo(days, 12),
    expiresAt: daysAgo(days - 1, 12),
    claimedAt: null,
    returnedAt: null,
    reclaimedAt: null,
    ...more,
  })
  // The dates fit each status. The gift waiting to be claimed was made 9 hours ago, and (9 - 24) ×
  // 60 = -900 minutes ago is 15 hours from now, so it can still be taken. The returned one went
  // back at the moment it expired; the reclaimed one was taken back four hours before that. Only
  // the two pending gifts carry a claim token.
  return [
    gift('pending_share', 0, {
      createdAt: minutesAgo(35),
      expiresAt: null,
      claimToken: 'claim-pending-share',
    }),
    gift('pending_claim', 0, {
      createdAt: minutesAgo(9 * 60),
      expiresAt: minutesAgo((9 - 24) * 60),
      claimToken: 'claim-pending-claim',
      items: [
        { reportType: 'liuyao', quantity: 1 },
        { reportType: 'bazi', quantity: 1 },
      ],
    }),
    gift('claimed_unsettled', 4, { claimedAt: daysAgo(3, 9), claimerDisplayName: '周砚' }),
    gift('settled', 12, { claimedAt: daysAgo(12, 21), claimerDisplayName: '沈知微' }),
    gift('returned', 20, { returnedAt: daysAgo(19, 12) }),
    gift('reclaimed', 26, { reclaimedAt: daysAgo(25, 8), message: '' }),
    gift('source_refunded', 40),
  ]
}

export function furnishedWallet(): Wallet {
  const allowance = Object.entries(PLUS_MONTH?.reportAllowance ?? {})
  return {
    cards: [
      { reportType: 'bazi', source: 'purchase', granted: 2, remaining: 2, expiresAt: null },
      { reportType: 'liuyao', source: 'gift', granted: 1, remaining: 1, expiresAt: daysAgo(-6, 0) },
      { reportType: 'ceming', source: 'signup', granted: 1, remaining: 1, expiresAt: null },
      { reportType: 'guanxiang', source: 'purchase', granted: 1, remaining: 1, expiresAt: null },
      // This month's allowance is used up: what is left was bought or given.
      ...REPORT_TYPES.flatMap(reportType => {
        // Types that the plan doesn't include, such as guanxiang, count as 0 and get no row. Plus
        // grants 2 liuyao, so that row reads granted 2, remaining 0, next to the gifted card
        // above.
        const granted = allowance.find(([type]) => type === reportType)?.[1] ?? 0
        return granted > 0
          ? [{ reportType, source: 'subscription' as const, granted, remaining: 0, expiresAt: periodEnd() }]
          : []
      }),
    ],
    credits: creditGrants(),
    membership: {
      id: 'sub-plus',
      orgSkuId: 'sku-plus-1',
      startedAt: daysAgo(11, 0),
      currentPeriodEnd: periodEnd(),
      renewsItself: true,
      pending: null,
    },
    membershipLog: [
      {
        id: 'member-2',
        kind: 'upgrade',
        planName: 'Plus',
        createdAt: daysAgo(11, 20),
        amountPaidCents: 2660,
        currency: 'CNY',
      },
      {
        id: 'member-1',
        kind: 'open',
        planName: 'Basic',
        createdAt: daysAgo(31, 20),
        amountPaidCents: 990,
        currency: 'CNY',
      },
    ],
    orders: [
      order(2051, 11, { kind: 'subscription_upgrade', amountCents: '2660' }),
      order(7718, 19, { amountCents: '3980' }),
      order(1306, 24, { type: 'refund', amountCents: '990' }),
      order(4420, 31, { kind: 'subscription_basic', amountCents: '990' }),
    ],
    usages: [],
    gifts: gifts(),
  }
}

/** What a new account gets for signing up. */
export const signUpWallet = (credits: number): Wallet => ({
  ...emptyWallet(),
  cards: [{ reportType: 'ceming', source: 'signup', granted: 1, remaining: 1, expiresAt: null }],
  credits: [
    {
      id: 'grant-1',
      source: 'signup',
      credits,
      remaining: credits,
      createdAt: daysAgo(0, 0),
      expiresAt: daysAgo(-90, 0),
    },
  ],
})
