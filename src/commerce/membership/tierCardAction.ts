import type { UpgradeQuote } from '@/api/commerce/normalizeUpgradeQuote.ts'
import type { AutoRenewRecord } from '@/api/membershipEndpoints.ts'
import { isOneOf } from '@/shared/values.ts'
import { formatPriceYuan, priceCentsText } from '../priceTexts.ts'
import type { CurrentTier, TierCard } from './tierCards.ts'

/** What the button of a tier does. */
export interface TierCardAction {
  kind: 'subscribe' | 'current' | 'upgrade' | 'downgrade' | 'switch'
  label: string
  look: 'primary' | 'outline' | 'disabled'
  caption?: string
  /** The renewal can be stopped. */
  hasSettings?: boolean
}

interface Membership {
  current: CurrentTier | null
  /** When it ends. */
  expiryMd: string | null
  autoRenew?: AutoRenewRecord
}

export const AUTO_RENEW_OFF: AutoRenewRecord = {
  status: 'off',
  signIntentExpiresAt: null,
  canCancel: false,
  canDowngrade: true,
}

/** A state that this client doesn't know counts as off. */
export const normalizeAutoRenew = (record: AutoRenewRecord | null | undefined): AutoRenewRecord =>
  record && isOneOf(['off', 'pending', 'active'], record.status) ? record : AUTO_RENEW_OFF

/** What a tier is to a member of `current`. Only an upgrade is paid at once: all else waits for the next period. */
export function tierChange(
  { slot, rank, months }: Omit<CurrentTier, 'name'>,
  current: CurrentTier,
): Exclude<TierCardAction['kind'], 'subscribe'> {
  if (months !== current.months) return 'switch'
  if (slot === current.slot) return 'current'
  return rank > current.rank ? 'upgrade' : 'downgrade'
}

export function tierCardAction(
  { slot, rank, term }: TierCard,
  { current, expiryMd, autoRenew }: Membership,
  quote: UpgradeQuote | undefined,
): TierCardAction {
  if (!current) return { kind: 'subscribe', label: '开通', look: 'primary' }
  const renewal = normalizeAutoRenew(autoRenew)
  const kind = tierChange({ slot, rank, months: term?.months ?? current.months }, current)
  if (kind === 'current') return currentTierAction(renewal, expiryMd)
  if (kind === 'upgrade') return upgradeAction(quote, current)

  const later = laterChangeAction(renewal)
  return kind === 'downgrade'
    ? {
        kind,
        ...later,
        ...(later.look === 'outline' && { caption: `下期生效，本期保留 ${current.name}` }),
      }
    : {
        kind,
        ...later,
        label: '下期切换',
        // Whoever looks at another term finds no way back to their own, if that isn't sold any more.
        hasSettings: slot === current.slot && renewal.canCancel,
        ...(later.look === 'outline' && { caption: '当前周期结束后生效' }),
      }
}

function currentTierAction({ status, canCancel }: AutoRenewRecord, expiryMd: string | null): TierCardAction {
  const action = { kind: 'current', look: 'disabled', hasSettings: canCancel } as const
  switch (status) {
    case 'pending':
      return { ...action, label: '签约确认中', caption: '本期已开通 · 正在确认微信签约结果' }
    case 'active':
      return { ...action, label: '当前档', ...(expiryMd && { caption: `${expiryMd} 自动续费` }) }
    case 'off':
      return { ...action, label: '当前档', ...(expiryMd && { caption: `${expiryMd} 到期 · 到期后不扣费` }) }
  }
}

function upgradeAction(quote: UpgradeQuote | undefined, current: CurrentTier): TierCardAction {
  if (!quote) return { kind: 'upgrade', label: '升级', look: 'disabled' }
  const price = (cents: number) => formatPriceYuan(priceCentsText(cents), quote.currency)
  return {
    kind: 'upgrade',
    label: `升级，${price(quote.payableDiffCents)}`,
    look: 'primary',
    ...(quote.residualCents > 0 && {
      caption: `剩余 ${current.name} 订阅积分，本次抵扣 ${price(quote.residualCents)}`,
    }),
  }
}

/** For what begins with the next period. */
function laterChangeAction({
  canDowngrade,
  status,
}: AutoRenewRecord): Pick<TierCardAction, 'label' | 'look'> {
  if (canDowngrade) return { label: '降至此档', look: 'outline' }
  return { label: status === 'pending' ? '签约确认后可降档' : '本期不可降档', look: 'disabled' }
}
