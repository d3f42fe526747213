/*
 * Holds what one account owns as plain data, with functions that change it in place. Cards come in
 * lots and credits in grants, and each keeps its own remaining count, so a balance is a sum over a
 * list and is never stored. takeCards finds its lots through usableCards and draws them down,
 * while addCards and addCredits put a new entry at the front.
 */
import { newClientId } from '@/shared/clientId.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { nowTime } from '../core/sampleTime.ts'

export interface CardLot {
  reportType: ReportType
  source: 'signup' | 'subscription' | 'purchase' | 'purchase_restore' | 'adjustment' | 'gift'
  granted: number
  remaining: number
  expiresAt: string | null
}

export interface CreditGrant {
  id: string
  source: 'signup' | 'promotion' | 'referral' | 'recharge' | 'subscription'
  credits: number
  /** What is left of it. */
  remaining: number
  createdAt: string
  expiresAt?: string
  amountPaidCents?: number
}

interface Membership {
  id: string
  orgSkuId: string
  startedAt: string
  currentPeriodEnd: string
  renewsItself: boolean
  pending: { effectiveAt: string; skuTitle: string } | null
}

interface MembershipEntry {
  id: string
  kind: 'open' | 'renew' | 'upgrade'
  planName: string
  createdAt: string
  amountPaidCents: number
  currency: string
}

export interface Order {
  orderNo: string
  type: 'payment' | 'refund'
  kind: string
  amountCents: string
  currency: string
  status: 'pending' | 'succeeded' | 'failed' | 'closed'
  settledAt: string | null
  createdAt: string
}

interface CardUsage {
  artifactId: string
  reportType: ReportType
  skillName: string
  unlockedAt: string
  ledgerId: string
}

export interface GiftItem {
  reportType: ReportType
  quantity: number
}

export interface Gift {
  giftId: string
  items: GiftItem[]
  status:
    | 'pending_share'
    | 'pending_claim'
    | 'claimed_unsettled'
    | 'settled'
    | 'returned'
    | 'reclaimed'
    | 'source_refunded'
  message: string
  createdAt: string
  expiresAt: string | null
  claimedAt: string | null
  returnedAt: string | null
  reclaimedAt: string | null
  claimerDisplayName?: string
  claimToken?: string
}

/** Everything that an account owns or has paid for; lists hold the latest first. */
export interface Wallet {
  cards: CardLot[]
  credits: CreditGrant[]
  membership: Membership | null
  membershipLog: MembershipEntry[]
  orders: Order[]
  usages: CardUsage[]
  gifts: Gift[]
}

export const emptyWallet = (): Wallet => ({
  cards: [],
  credits: [],
  membership: null,
  membershipLog: [],
  orders: [],
  usages: [],
  gifts: [],
})

/**
 * A lot without an expiry counts as '9999', which sorts after ordinary ISO dates, so cards that
 * never run out are spent last.
 */
const byExpiry = (a: CardLot, b: CardLot) => (a.expiresAt ?? '9999').localeCompare(b.expiresAt ?? '9999')

/** The cards of a kind that can still be used, the first to expire first. */
export const usableCards = (wallet: Wallet, type: ReportType) =>
  wallet.cards.filter(lot => lot.reportType === type && lot.remaining > 0).toSorted(byExpiry)

export const countCards = (lots: readonly CardLot[]) => lots.reduce((sum, lot) => sum + lot.remaining, 0)

/**
 * All or nothing: the total is checked before a lot is touched, so false means an unchanged
 * wallet. With lots of 1 and 3 remaining and a quantity of 2, the first gives 1, the second gives
 * 1, and 0 and 2 are left.
 */
export function takeCards(wallet: Wallet, { reportType, quantity }: GiftItem): boolean {
  const lots = usableCards(wallet, reportType)
  if (countCards(lots) < quantity) return false
  let missing = quantity
  for (const lot of lots) {
    const taken = Math.min(missing, lot.remaining)
    // Filtering and sorting copied the array but not the lots, so this writes to the wallet
    // itself. An emptied lot stays in the list with 0 remaining, and usableCards passes over it.
    lot.remaining -= taken
    missing -= taken
  }
  return true
}

export function addCards(
  wallet: Wallet,
  { reportType, quantity }: GiftItem,
  source: CardLot['source'],
  expiresAt: string | null = null,
) {
  wallet.cards.unshift({ reportType, source, granted: quantity, remaining: quantity, expiresAt })
}

export function addCredits(
  wallet: Wallet,
  grant: Pick<CreditGrant, 'source' | 'credits'> & Partial<CreditGrant>,
) {
  // The grant is spread last, so its own id, createdAt or remaining wins over these defaults.
  // Without a remaining of its own, it starts out unspent.
  wallet.credits.unshift({
    id: `grant-${newClientId()}`,
    createdAt: nowTime(),
    remaining: grant.credits,
    ...grant,
  })
}

/**
 * Called without sources, it sums all grants; the credit cap in checkout relies on that.
 */
export const creditsOf = (wallet: Wallet, ...sources: CreditGrant['source'][]) =>
  wallet.credits
    .filter(grant => sources.length === 0 || sources.includes(grant.source))
    .reduce((sum, grant) => sum + grant.remaining, 0)
