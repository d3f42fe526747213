/*
 * Formats credits, which arrive as strings of digits, and renewal amounts in cents; unusable
 * numbers read as zero instead of throwing.
 */
import { currencySymbol } from '@/shared/money.ts'

const isDigits = (text: string) => /^[0-9]+$/.test(text)

/** 0001234 reads "1,234"; anything but digits reads "0". */
export function groupCreditDigits(credits: string): string {
  if (!isDigits(credits)) return '0'
  // The first replace leaves the last digit alone, so "000" becomes "0"; the second puts a comma
  // wherever a multiple of three digits follows.
  return credits.replace(/^0+(?=[0-9])/, '').replace(/\B(?=([0-9]{3})+$)/g, ',')
}

/** Rounded to a tenth of ten thousand: 12345 reads "1.2 万". */
export function creditWanText(credits: string): string {
  const tenths = isDigits(credits) ? Math.round(Number(credits) / 1000) : 0
  return `${tenths / 10} 万`
}

export function renewalAmountText(amountCents: number, currency: string): string {
  // Without the finite check, NaN would pass through Math.max and be printed.
  const cents = Number.isFinite(amountCents) ? Math.max(0, amountCents) : 0
  return `${currencySymbol(currency)}${(cents / 100).toFixed(2)}`
}
