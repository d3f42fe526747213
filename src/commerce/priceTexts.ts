import { currencySymbol, formatMinorUnits } from '@/shared/money.ts'

interface OfferPrice {
  /** Minor units, as digits. */
  priceAmount: string
  currency?: string
}

/** Yuan with no more decimals than it takes: 30, 29.9, 29.05. */
export function priceCentsText(cents: number): string {
  const yuan = (cents / 100).toFixed(2)
  return yuan.replace(/\.?0+$/, '')
}

/** Whole prices without decimals, others with two: ¥10, ¥9.90. */
export const shortPriceText = (minorUnits: number | string, currency?: string) =>
  currencySymbol(currency) + (formatMinorUnits(String(minorUnits))?.replace(/\.00$/, '') ?? '')

const isDollars = (currency?: string) => currencySymbol(currency) === '$'

export const formatPriceWithSymbol = (amount: string, currency?: string) =>
  `${currencySymbol(currency)}${amount}`

export const formatPriceYuan = (amount: string, currency?: string) =>
  isDollars(currency) ? `$${amount}` : `${amount} 元`

export const formatMonthlyFrom = (amount: string, currency?: string) =>
  `${formatPriceYuan(amount, currency)}/月起`

/** What one use costs. Null when there is nothing to buy. */
export function singleUsePrice(offer: OfferPrice | null): string | null {
  const amount = offer && formatMinorUnits(offer.priceAmount)
  return amount ? `${formatPriceYuan(amount, offer.currency)}/次` : null
}

export function directBuyLabel(offer: OfferPrice | null): string | null {
  const price = singleUsePrice(offer)
  return price && `直接购买 ${price}`
}
