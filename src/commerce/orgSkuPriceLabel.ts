/*
 * Picks the name and price to show for a product: the catalog's where it has a readable amount,
 * else the caller's, with fromSku telling which. The SKU's own priceText goes before an amount put
 * together here.
 */
import type { OrgSku } from '@/api/commerce/parseOrgSkuListing.ts'
import { formatMinorUnits } from '@/shared/money.ts'

interface PriceLabel {
  productName: string
  amountLabel: string | null
  /** The catalog knew the price; else it is the caller's own. */
  fromSku: boolean
}

/** Name and price of a product on sale. */
export function orgSkuPriceLabel(
  sku: OrgSku | null | undefined,
  fallback: { productName: string; amount?: string | null },
): PriceLabel {
  const amount = formatMinorUnits(sku?.priceAmount ?? '')
  if (!sku || amount === null) {
    return {
      productName: fallback.productName,
      amountLabel: fallback.amount ? `¥${fallback.amount}` : null,
      fromSku: false,
    }
  }
  return {
    productName: sku.title || fallback.productName,
    amountLabel: sku.priceText || amountWithCurrency(amount, sku.currency),
    fromSku: true,
  }
}

/**
 * The default applies only where currency is undefined. An amount of 9.90 in eur becomes EUR 9.90.
 */
function amountWithCurrency(amount: string, currency = 'CNY'): string {
  const name = currency.toUpperCase()
  if (name === 'CNY') return `¥${amount}`
  return name === 'USD' ? `$${amount}` : `${name} ${amount}`
}
