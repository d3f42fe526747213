import { isNonNegativeIntegerText, isPositiveIntegerText } from './values.ts'

/** Credits travel as digits: 30000 reads "3 万", 15000 reads "15,000". Null for anything else. */
export function formatCreditAmount(credits: unknown): string | null {
  if (!isPositiveIntegerText(credits)) return null
  if (credits.endsWith('0000')) return `${credits.slice(0, -4)} 万`
  return credits.replace(/\B(?=(\d{3})+$)/g, ',')
}

/** What `total` has over `part`; null when that is nothing. Amounts may be longer than a number holds. */
export function formatCreditDifference(total: unknown, part: unknown): string | null {
  if (!isPositiveIntegerText(total) || !isNonNegativeIntegerText(part)) return null
  return formatCreditAmount(String(BigInt(total) - BigInt(part)))
}
