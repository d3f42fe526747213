/*
 * Turns an intent into a Purchase: prices in cents, plus a deliver function that later puts the
 * goods into the wallet. purchaseOf adds the account's price rise to what regularPurchaseOf finds
 * among memberships, report cards and credit packs, in that order. Prices and quantities are fixed
 * when the purchase is made, but deliver works on the wallet as it is when the payment succeeds.
 * Pricing alone changes nothing.
 */
import { newClientId } from '@/shared/clientId.ts'
import { clock } from '@/shared/clock.ts'
import type { Account } from '../core/Account.ts'
import type { Body } from '../core/readBody.ts'
import { isoTime, nowTime } from '../core/sampleTime.ts'
import {
  CAMPAIGN_PRICES,
  CREDIT_PACK_OFFERS,
  REPORT_CARD_OFFERS,
  SUBSCRIPTION_OFFERS,
  type SubscriptionOffer,
} from '../samples/offers.ts'
import { unlockReport } from './unlockReport.ts'
import { addCards, addCredits } from './Wallet.ts'

const DAY_MS = 86_400_000
const MONTH_DAYS = 30

/** Something on sale, for one person: what it costs, and what happens when it is paid. */
export interface Purchase {
  orgSkuId: string
  productType: string
  title: string
  listCents: number
  payableCents: number
  credits: number
  /** The locked report that a card is bought for. */
  artifactId?: string
  /**
   * Every call adds the goods again, so it must run once per payment. settle calls it when the
   * status is 'succeeded'.
   */
  deliver(): void
}

export const offerOfMembership = ({ wallet }: Account) =>
  SUBSCRIPTION_OFFERS.find(one => one.id === wallet.membership?.orgSkuId)

/** Null for something that isn't sold. */
export function purchaseOf(account: Account, intent: Body): Purchase | null {
  const purchase = regularPurchaseOf(account, intent)
  const { priceRiseCents: rise } = account
  // Null passes straight through. Otherwise a copy gets the new prices, and deliver still works on
  // it because it uses its closure and not `this`.
  return (
    purchase && {
      ...purchase,
      listCents: purchase.listCents + rise,
      payableCents: purchase.payableCents + rise,
    }
  )
}

function regularPurchaseOf(account: Account, intent: Body): Purchase | null {
  const { intentType, targetOrgSkuId } = intent
  // An upgrade looks at the target alone; other intents fall back on it when orgSkuId is missing.
  // With neither, the id becomes the text 'undefined', which is looked up like any other id.
  const id = String(
    intentType === 'subscription_upgrade' ? targetOrgSkuId : (intent.orgSkuId ?? targetOrgSkuId),
  )
  // Anything but a number counts as 1, even the text '3'. Memberships take no notice of the
  // quantity.
  const quantity = typeof intent.purchaseQuantity === 'number' ? intent.purchaseQuantity : 1
  const membership = SUBSCRIPTION_OFFERS.find(one => one.id === id)
  if (membership) return membershipPurchase(account, membership, intentType === 'subscription_upgrade')
  return (
    cardPurchase(account, id, quantity, intent.businessReference) ?? creditPurchase(account, id, quantity)
  )
}

function cardPurchase(account: Account, id: string, quantity: number, reference: unknown): Purchase | null {
  const offer = REPORT_CARD_OFFERS.find(one => one.orgSkuId === id)
  // Null sends regularPurchaseOf on to the credit packs.
  if (!offer) return null
  return {
    orgSkuId: id,
    productType: 'report_card_purchase',
    title: offer.title,
    ...centsOf(offer, quantity),
    credits: 0,
    ...(typeof reference === 'string' && { artifactId: reference }),
    deliver() {
      // Two packs of 3 make one lot of 6 cards.
      const item = { reportType: offer.reportCardType, quantity: offer.packQuantity * quantity }
      // The cards have to be in the wallet before unlockReport takes one, or a wallet without
      // others would answer 'no_card'. These have no expiry, so takeCards spends lots with a date
      // first.
      addCards(account.wallet, item, 'purchase')
      // With the card that has just been paid for, whatever the others are up to.
      if (typeof reference === 'string') unlockReport(account, reference, 'off')
    },
  }
}

function creditPurchase({ wallet }: Account, id: string, quantity: number): Purchase | null {
  const offer = CREDIT_PACK_OFFERS.find(one => one.orgSkuId === id)
  if (!offer) return null
  const cents = centsOf(offer, quantity)
  const credits = Number(offer.credits) * quantity
  return {
    orgSkuId: id,
    productType: 'credit_pack_purchase',
    title: offer.title,
    ...cents,
    credits,
    deliver: () => addCredits(wallet, { source: 'recharge', credits, amountPaidCents: cents.payableCents }),
  }
}

function centsOf({ orgSkuId, priceAmount }: { orgSkuId: string; priceAmount: string }, quantity: number) {
  const price = Number(priceAmount)
  const campaign = CAMPAIGN_PRICES.find(one => one.orgSkuId === orgSkuId)?.campaignPriceCents
  // At a price of 1000, a campaign price of 800 and a quantity of 2, the list price is 2000 and
  // 1600 is payable. A campaign price of 0 would count too, since only a missing one falls back.
  return { listCents: price * quantity, payableCents: (campaign ?? price) * quantity }
}

/** The days that are left of the running membership are taken off the price of a higher tier. */
export function upgradeQuote(account: Account, target: SubscriptionOffer) {
  const current = offerOfMembership(account)
  const { membership } = account.wallet
  const leftMs = membership ? Math.max(0, Date.parse(membership.currentPeriodEnd) - clock.now()) : 0
  // A day that has begun counts in full. With 10.2 days left of a one-month membership at 3000
  // cents, 11 days count: 3000 * 11 / 30 = 1100. A target at 6000 then leaves a difference of
  // 4900. Without a current offer nothing is taken off.
  const residualCents = current
    ? Math.round(
        (Number(current.priceAmount) * Math.ceil(leftMs / DAY_MS)) / (current.cycleMonths * MONTH_DAYS),
      )
    : 0
  const priceCents = Number(target.priceAmount)
  // Both differences stay at 1 cent or more, even when the remaining days are worth more than the
  // new tier costs.
  return {
    diffCents: Math.max(1, priceCents - residualCents),
    residualCents,
    payableDiffCents: Math.max(1, (target.campaignPriceCents ?? priceCents) - residualCents),
    campaignApplied: target.campaignPriceCents !== undefined,
    currency: 'CNY',
  }
}

function membershipPurchase(account: Account, offer: SubscriptionOffer, isUpgrade: boolean): Purchase {
  const { wallet } = account
  // Decided at pricing time and kept for deliver, so the kind in the log matches the price that
  // was quoted.
  const isFirst = wallet.membershipLog.length === 0
  const regular = offer.campaignPriceCents ?? Number(offer.priceAmount)
  // An upgrade pays the quoted difference. Otherwise a first purchase price goes before a campaign
  // price, and that before the regular one.
  const payableCents = isUpgrade
    ? upgradeQuote(account, offer).payableDiffCents
    : isFirst
      ? (offer.firstPurchasePriceCents ?? regular)
      : regular
  return {
    orgSkuId: offer.id,
    productType: offer.productType,
    title: offer.title,
    listCents: Number(offer.priceAmount),
    payableCents,
    credits: Number(offer.monthlyCredits),
    deliver() {
      // The period runs from delivery, not from checkout, and a month is 30 days: a cycle of 12
      // lasts 360 days.
      const currentPeriodEnd = isoTime(clock.now() + offer.cycleMonths * MONTH_DAYS * DAY_MS)
      wallet.membership = {
        id: `sub-${newClientId()}`,
        orgSkuId: offer.id,
        startedAt: nowTime(),
        currentPeriodEnd,
        renewsItself: false,
        pending: null,
      }
      const kind = isUpgrade ? 'upgrade' : isFirst ? 'open' : 'renew'
      const entry = {
        planName: offer.title,
        createdAt: nowTime(),
        amountPaidCents: payableCents,
        currency: 'CNY',
      }
      wallet.membershipLog.unshift({ id: `member-${newClientId()}`, kind, ...entry })
      addCredits(wallet, {
        source: 'subscription',
        credits: Number(offer.monthlyCredits),
        expiresAt: currentPeriodEnd,
      })
      // Subscription cards of the period before go, spent or not, while cards from other sources
      // stay. This has to happen before the loop, or the new cards would be removed as well.
      // Earlier credits are not touched.
      wallet.cards = wallet.cards.filter(lot => lot.source !== 'subscription')
      for (const [type, quantity] of Object.entries(offer.reportAllowance)) {
        const reportType = type as keyof typeof offer.reportAllowance
        // An allowance of 0 leaves no empty lot behind.
        if (quantity > 0) addCards(wallet, { reportType, quantity }, 'subscription', currentPeriodEnd)
      }
    },
  }
}
