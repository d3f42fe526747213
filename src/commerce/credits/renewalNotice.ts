/*
 * Puts a renewal reminder into words and a tone that sharpens from a coming charge to a failed one
 * to a lapsed renewal.
 */
import type { RenewalReminder } from '@/api/commerce/parseCredits.ts'
import { monthDayText } from '@/shared/dateTexts.ts'
import { renewalAmountText } from './creditTexts.ts'

export interface RenewalNotice {
  text: string
  tone: 'notice' | 'warning' | 'danger'
  action?: { label: string; target: 'subscription' }
}

export function renewalNotice({ kind, periodEnd, amountCents, currency }: RenewalReminder): RenewalNotice {
  // Keeps the sentences whole when periodEnd is empty or can't be read.
  const day = monthDayText(periodEnd) ?? '近期'
  switch (kind) {
    case 'upcoming_charge':
      return {
        text: `将于${day}自动续费${amountCents === undefined ? '' : ` ${renewalAmountText(amountCents, currency)}`}`,
        tone: 'notice',
      }
    case 'charge_failed':
      return { text: '本次扣款未成功，将自动重试', tone: 'warning' }
    // Takes any kind not named above, so an unfamiliar one gets the gravest text and the action.
    default:
      return {
        text: `续费未成功，会员将于${day}到期，请重新订阅`,
        tone: 'danger',
        action: { label: '重新订阅', target: 'subscription' },
      }
  }
}
