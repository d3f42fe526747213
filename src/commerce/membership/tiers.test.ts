/*
 * Checks the path from server items to the buttons a member sees. `sku` makes items, `sold` turns
 * them into cards, and `tiers` adds a member's own tier and chosen terms before `tierView` decides
 * on each button. The shared `catalog` sells each tier by the month and by the year but not by the
 * quarter, which is how a member with an unsold term comes about. Time is fixed by `NOW`, so no
 * result depends on the day the tests run.
 */
import { describe, expect, test } from 'vitest'
import type { OrgSku } from '@/api/commerce/parseOrgSkuListing.ts'
import { subscribeOrder } from './MembershipOrder.ts'
import { pendingChangeText } from './planChangeTexts.ts'
import { applyTermSelections, groupTierCards, resolveCurrentTier, withHistoricalTier } from './tierCards.ts'
import { buildTierCards, cheapestMonthlyTierPrice } from './tierOffers.ts'
import { giftCardAllowanceLine, tierPriceDisplay } from './tierTexts.ts'
import { type TierSituation, tierView } from './tierView.ts'

const NOW = Date.parse('2026-06-01T00:00:00Z')
/**
 * The title is what follows the 13 characters of `subscription_`, such as `plus`. Prices are 1000
 * cents a month, so a year costs 12000. `more` is spread last and overrides any default, also with
 * undefined.
 */
const sku = (productType: string, cycleMonths: number, more: Partial<OrgSku> = {}): OrgSku => ({
  id: `${productType}-${cycleMonths}`,
  productType,
  cycleMonths,
  title: productType.slice(13),
  priceAmount: String(cycleMonths * 1000),
  monthlyCredits: '300000',
  planId: `plan-${productType}-${cycleMonths}`,
  status: 'active',
  effectiveFrom: '2026-01-01T00:00:00Z',
  ...more,
})
const sold = (...items: OrgSku[]) => groupTierCards(buildTierCards(items, NOW))

describe('what is for sale', () => {
  test('is each tier once, the lowest first, with its terms', () => {
    // The items are out of order on purpose. Basic states no rank and gets the fallback 1, below
    // the 2 of plus. It has no monthly term, so its shortest, 3 months, is shown. The credit pack
    // belongs to no subscription slot and drops out.
    const cards = sold(
      sku('subscription_plus', 3, { rank: '2' }),
      sku('subscription_plus', 1, { rank: '2' }),
      sku('subscription_basic', 12),
      sku('subscription_basic', 3),
      sku('credit_pack', 1),
    )
    expect(
      cards.map(({ name, terms, term }) => [name, terms.map(({ months }) => months), term?.months]),
    ).toEqual([
      ['basic', [3, 12], 3],
      ['plus', [1, 3], 1],
    ])
  })

  test.each<[string, Partial<OrgSku>[], string | undefined]>([
    ['the newest price', [{ id: 'old' }, { id: 'new', effectiveFrom: '2026-02-01T00:00:00Z' }], 'new'],
    [
      'of equally new ones the one made last',
      [{ id: 'b' }, { id: 'a', createdAt: '2026-01-02T00:00:00Z' }],
      'b',
    ],
    ['of equal ones the greater id', [{ id: 'a' }, { id: 'b' }], 'b'],
    ['nothing that ends now', [{ effectiveTo: '2026-06-01T00:00:00Z' }], undefined],
    ['nothing that begins later', [{ effectiveFrom: '2026-06-02T00:00:00Z' }], undefined],
    ['nothing without a price', [{ priceAmount: '12.5' }, { priceAmount: '0' }], undefined],
  ])('%s', (_, items, id) => {
    // The items of a row share one slot and term, so at most one offer comes back. An
    // `effectiveTo` equal to `NOW` already counts as ended.
    const [offer] = buildTierCards(
      items.map(item => sku('subscription_plus', 1, item)),
      NOW,
    )
    expect(offer?.orgSkuId).toBe(id)
  })

  test('costs less at first, else in a campaign; never both', () => {
    const price = (more: Partial<OrgSku>, isFirst = true) => {
      const [card] = sold(sku('subscription_plus', 1, { priceAmount: '3990', ...more }))
      return card && tierPriceDisplay(card, isFirst)
    }
    // The campaign is the cheaper of the two, yet the first price wins. Someone who was a member
    // before pays the full 3990, not 990.
    const both = { firstPurchasePriceCents: 1990, campaignPriceCents: 990 }
    expect(price(both)).toEqual({ amount: '¥19.9', unit: '首月', struck: '¥39.9' })
    expect(price(both, false)).toEqual({ amount: '¥39.9', unit: '/月' })
    expect(price({ campaignPriceCents: 990 })).toEqual({ amount: '¥9.9', unit: '/月', struck: '¥39.9' })
    // A campaign price equal to the regular one is no reduction, so nothing is struck.
    expect(price({ campaignPriceCents: 3990 })).toEqual({ amount: '¥39.9', unit: '/月' })
  })

  test('the order names the price that is asked, and from the catalog only the later one', () => {
    const [card] = sold(sku('subscription_plus', 1, { priceAmount: '3990', firstPurchasePriceCents: 1990 }))
    const order = card?.term && subscribeOrder(card, card.term, true)
    // The amount asked, 2090, differs from the catalog's 1990 on purpose: ¥20.9 in the note proves
    // that it comes from the argument, while ¥39.9 comes from the catalog.
    expect(order?.noteText({ currency: 'CNY', amountMinor: '2090' })).toBe(
      '开通 plus · 首月 ¥20.9 · 次月起 ¥39.9/月 · 可随时取消',
    )
  })

  test('the cheapest month is what a membership costs at least', () => {
    // The quarter at 1 cent must not win, because only monthly terms are compared.
    const offers = buildTierCards(
      [sku('subscription_pro', 1), sku('subscription_plus', 3, { priceAmount: '1' })],
      NOW,
    )
    expect(cheapestMonthlyTierPrice(offers)).toEqual({ cents: 1000, currency: 'CNY' })
    expect(cheapestMonthlyTierPrice([])).toBeNull()
  })

  test('the cards that come with it are counted', () => {
    // 2 + 1 makes the 3 of the headline. Types with a count of 0 are left out of the detail,
    // except that a missing `bazi` card is pointed out.
    const reportAllowance = { bazi: 0, liuyao: 2, hepan: 1, zeshi: 0, ceming: 0 }
    const [card] = sold(sku('subscription_plus', 1, { reportAllowance, reportAllowanceValueAmount: '1990' }))
    expect(card && giftCardAllowanceLine(card)).toEqual({
      prefix: '送',
      headline: '每月赠 3 张报告卡，价值 ¥19.9',
      detail: '解象卡 2 · 合盘卡 1（不含生辰卡）',
    })
  })
})

const catalog = sold(
  ...['subscription_basic', 'subscription_plus', 'subscription_pro'].flatMap(slot => [
    sku(slot, 1),
    sku(slot, 12),
  ]),
)
/**
 * The padded title matters only when the tier isn't in the catalog; otherwise the card's own name
 * is used.
 */
const member = (months = 1, slot = 'subscription_plus') => ({
  subscription: { id: 's', status: 'active' },
  plan: { slot, skuTitle: ' Gold ', months },
})

function tiers(
  overview: ReturnType<typeof member> | undefined,
  more: Partial<TierSituation> = {},
  chosen = {},
) {
  // The current tier is resolved first, since both steps below need it: one to add a tier that
  // isn't sold, the other to show the member's own term.
  const current = resolveCurrentTier(overview, catalog)
  return applyTermSelections(withHistoricalTier(catalog, current), chosen, current).map(card =>
    tierView(card, {
      current,
      expiryMd: '6/20',
      isFirstPurchase: false,
      deliveryNotice: null,
      canBuy: true,
      canChange: true,
      quote: { diffCents: 4000, payableDiffCents: 3000, residualCents: 1000 },
      ...more,
    }),
  )
}

/** The labels of the buttons; those that do nothing in brackets. */
const buttons = (...situation: Parameters<typeof tiers>) =>
  tiers(...situation).map(
    ({ buttonLabel, isInert, lockText }) => lockText ?? (isInert ? `(${buttonLabel})` : buttonLabel),
  )

const renewal = { status: 'active', signIntentExpiresAt: null, canCancel: true, canDowngrade: false } as const

// Labels run basic, plus, pro, and the member holds plus. Without `autoRenew` the renewal counts
// as off, which allows a downgrade. A member by the quarter sees the other tiers by the month, and
// differing months make a switch even of a higher tier.
test.each([
  { name: 'a visitor can become a member', overview: undefined, labels: ['开通', '开通', '开通'] },
  {
    name: 'a member moves up now, and down later',
    overview: member(),
    labels: ['降至此档', '(当前档)', '升级，30 元'],
  },
  {
    name: 'a member by the year finds their year',
    overview: member(12),
    labels: ['降至此档', '(当前档)', '升级，30 元'],
  },
  {
    name: 'a member whose term isn’t sold any more finds their tier, too',
    overview: member(3),
    labels: ['下期切换', '(当前档)', '下期切换'],
  },
  {
    name: 'another term begins with the next period, also for the own tier',
    overview: member(),
    chosen: { subscription_plus: 'subscription_plus-12', subscription_pro: 'subscription_pro-12' },
    labels: ['降至此档', '下期切换', '下期切换'],
  },
  {
    name: 'no upgrade is sold without its price',
    overview: member(),
    more: { quote: undefined },
    labels: ['降至此档', '(当前档)', '(升级)'],
  },
  {
    name: 'a renewal may keep the tier for this period',
    overview: member(),
    more: { autoRenew: renewal },
    labels: ['(本期不可降档)', '(当前档)', '升级，30 元'],
  },
  {
    name: 'nothing is bought while benefits are on their way',
    overview: member(),
    more: { deliveryNotice: '权益处理中' },
    labels: ['降至此档', '(当前档)', '权益处理中'],
  },
  {
    name: 'nothing is sold before it may be',
    overview: undefined,
    more: { canBuy: false },
    labels: ['(开通)', '(开通)', '(开通)'],
  },
])('$name', ({ overview, more, chosen, labels }) => {
  expect(buttons(overview, more, chosen)).toEqual(labels)
})

test('whichever term members look at, they can stop the renewal of their own', () => {
  // The first pass shows the own tier without a term, as the current one; the second shows its
  // year, as a switch. Both must keep the settings.
  for (const chosen of [{}, { subscription_plus: 'subscription_plus-12' }]) {
    const menus = tiers(member(3), { autoRenew: renewal }, chosen).map(({ action }) => action.hasSettings)
    expect(menus).toEqual([false, true, false])
  }
})

test('a tier without the card is no help with a report; one that says nothing of cards may be', () => {
  // Only the `bazi` count varies, so nothing else can gate the button. Pro states no allowance at
  // all, which counts as possibly bringing the card.
  const bazi = (count: number) => ({ bazi: count, liuyao: 1, hepan: 1, zeshi: 1, ceming: 1 })
  const cards = sold(
    sku('subscription_basic', 1, { reportAllowance: bazi(0) }),
    sku('subscription_plus', 1, { reportAllowance: bazi(1) }),
    sku('subscription_pro', 1),
  )
  const situation = {
    current: null,
    expiryMd: null,
    isFirstPurchase: false,
    deliveryNotice: null,
    canBuy: true,
    canChange: true,
  }
  const labelsFor = (reportType: string) =>
    cards.map(card => tierView(card, { ...situation, reportType }).buttonLabel)
  expect(labelsFor('bazi')).toEqual(['不含生辰卡', '开通', '开通'])
  // This type is in no allowance, so even the tier that states nothing is gated.
  expect(labelsFor('guanxiang')).toEqual(['不含观相卡', '不含观相卡', '不含观相卡'])
})

test('a tier that isn’t above the own one is no help with a report either', () => {
  // Basic and plus may bring the card but don't rank above the member's 2. Their gate has no
  // label, so the buttons keep their words and only go inert.
  expect(buttons(member(), { reportType: 'liuyao' })).toEqual(['(降至此档)', '(当前档)', '升级，30 元'])
})

test('a member of a tier that is no longer sold still sees it', () => {
  // Six months is not a membership term and is read as 1. Basic isn't among the cards, so its name
  // is the trimmed title, and it is put first.
  const overview = member(6, 'subscription_basic')
  const plusOnly = sold(sku('subscription_plus', 1))
  const current = resolveCurrentTier(overview, plusOnly)
  expect(current).toMatchObject({ name: 'Gold', months: 1 })
  expect(withHistoricalTier(plusOnly, current).map(({ name }) => name)).toEqual(['Gold', 'plus'])
})

test('a change that waits is told to members, and keeps no former one from buying', () => {
  const pending = { effectiveAt: '2026-07-01T00:00:00Z', skuTitle: 'Basic 月付' }
  const told = (status: string) =>
    pendingChangeText({ subscription: { id: 'one', status }, plan: { slot: 'subscription_plus', pending } })
  // Only the words after the date are compared, so the check doesn't depend on how the day is
  // written.
  expect(told('active')).toContain('起转为Basic 月付')
  // The pending change is still in the plan; the ended subscription alone silences it.
  expect(told('canceled')).toBeNull()
})
