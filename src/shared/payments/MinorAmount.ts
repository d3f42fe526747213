import { hasExactKeys, isBoundedText, isOneOf, isPositiveIntegerText } from '../values.ts'

export const SUPPORTED_CURRENCIES = ['CNY', 'USD'] as const
export type SupportedCurrency = (typeof SUPPORTED_CURRENCIES)[number]

export function isSupportedCurrency(value: unknown): value is SupportedCurrency {
  return isOneOf(SUPPORTED_CURRENCIES, value)
}

export interface MinorAmount {
  currency: SupportedCurrency
  /** In the currency's smallest unit, as text. */
  amountMinor: string
}

/** A price: whole digits only. */
export function isMinorAmount(value: unknown): value is MinorAmount {
  return isCheckoutAmount(value) && isPositiveIntegerText(value.amountMinor)
}

/** An amount as a payment provider names it; its text need not be digits. */
export function isCheckoutAmount(value: unknown): value is MinorAmount {
  return (
    hasExactKeys(value, ['currency', 'amountMinor']) &&
    isSupportedCurrency(value.currency) &&
    isBoundedText(value.amountMinor, 80)
  )
}
