import { isNonNegativeIntegerText, isPositiveIntegerText } from './values.ts'

/** Credits as the server sends them: as a number, or as text that may be grouped. */
export function toDigitString(credits: unknown): string {
  if (typeof credits === 'number')
    return credits >= 1 && credits < Infinity ? String(BigInt(Math.floor(credits))) : '0'
  if (typeof credits !== 'string') return '0'
  return credits.replace(/[^0-9]/g, '').replace(/^0+/, '') || '0'
}

/** Credits travel as digits: 30000 reads "3 万", 15000 reads "15,000". Null for anything else. */
export function formatCreditAmount(credits: unknown): string | null {
  if (!isPositiveIntegerText(credits)) return null
  if (credits.endsWith('0000')) return `${credits.slice(0, -4)} 万`
  return groupDigits(credits)
}

/** 1234.9 reads "1,234", and less than nothing "0". */
export const formatThousands = (amount: number) => groupDigits(String(Math.max(0, Math.trunc(amount))))

const groupDigits = (digits: string) => digits.replace(/\B(?=(\d{3})+$)/g, ',')

/** What `total` has over `part`; null when that is nothing. Amounts may be longer than a number holds. */
export function formatCreditDifference(total: unknown, part: unknown): string | null {
  if (!isPositiveIntegerText(total) || !isNonNegativeIntegerText(part)) return null
  return formatCreditAmount(String(BigInt(total) - BigInt(part)))
}

/** Minor units as yuan or dollars: 1234 reads "12.34". Null unless all digits. */
export function formatMinorUnits(amountMinor: string): string | null {
  if (!/^[0-9]+$/.test(amountMinor)) return null
  const digits = amountMinor.padStart(3, '0')
  return `${digits.slice(0, -2).replace(/^0+(?=[0-9])/, '')}.${digits.slice(-2)}`
}

export const currencySymbol = (currency = 'CNY') => (currency.toUpperCase() === 'USD' ? '$' : '¥')
