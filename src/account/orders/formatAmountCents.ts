import { formatMinorUnits } from '@/shared/money.ts'

/** An amount in minor units, as the digits that the server sends. Anything else stays as it is. */
export function formatAmountCents(digits: string, currency = 'CNY'): string {
  const text = digits.trim()
  const [, sign = '', cents = ''] = /^(-?)(.*)$/s.exec(text) ?? []
  const amount = formatMinorUnits(cents)
  if (amount === null) return text
  return currency === 'CNY' ? `¥${sign}${amount}` : `${sign}${amount} ${currency}`
}
