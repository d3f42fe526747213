import type { OrgSku, OrgSkuCatalog } from '@/api/commerce/parseOrgSkuListing.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import {
  isSubscriptionSlot,
  isUpgradeProductType,
  type SubscriptionSlot,
  subscriptionTierLabels,
  UPGRADE_PRODUCT_TYPE,
} from '@/shared/payments/subscriptionProducts.ts'
import {
  catalogOffers,
  findActiveOffer,
  pickActiveOffer,
  pickTermOffer,
  positiveWholeNumber,
} from '../membership/activeOffers.ts'
import { CATALOG_CHANGED_TEXT } from '../membership/tierTexts.ts'
import { orgSkuPriceLabel } from '../orgSkuPriceLabel.ts'

/** What the address asks for. */
export interface CheckoutProduct {
  /** The tier; none where the address names none, or another kind of product. */
  slot: SubscriptionSlot | null
  isUpgrade: boolean
  /** One offer of the tier, if not the current one. */
  orgSkuId: string
  months: number | null
  /** Until the catalog names it. */
  name: string
}

/** Null where nothing is to be bought. */
export function checkoutProductOf(query: Readonly<Record<string, string>>): CheckoutProduct | null {
  const { productType, target, targetProductType, orgSkuId = '', cycleMonths } = query
  const isUpgrade = isUpgradeProductType(productType)
  if (!isUpgrade && productType !== 'recharge' && !isSubscriptionSlot(productType)) return null
  const tier = isUpgrade ? target || targetProductType : productType
  return {
    slot: isSubscriptionSlot(tier) ? tier : null,
    isUpgrade,
    orgSkuId: orgSkuId.trim(),
    months: positiveWholeNumber(cycleMonths),
    name: productTitleFor(productType),
  }
}

export function productTitleFor(productType: string | undefined): string {
  if (isSubscriptionSlot(productType)) return `塔维会员订阅 · ${subscriptionTierLabels[productType]}`
  if (productType === UPGRADE_PRODUCT_TYPE) return '塔维会员升档'
  return productType === 'recharge' ? '塔维积分' : '塔维商品'
}

export function entryOf(
  { slot, orgSkuId, months }: CheckoutProduct,
  catalog: OrgSkuCatalog | undefined,
): OrgSku | null {
  const offers = catalogOffers(catalog, { preferTermOffers: orgSkuId !== '' || months !== null })
  if (orgSkuId) return findActiveOffer(offers, orgSkuId)
  if (!slot) return null
  return months ? pickTermOffer(offers, slot, months) : pickActiveOffer(offers, slot)
}

export function productNameOf({ isUpgrade, name }: CheckoutProduct, entry: OrgSku | null): string {
  if (isUpgrade && entry?.title) return `${productTitleFor(UPGRADE_PRODUCT_TYPE)} · ${entry.title}`
  return orgSkuPriceLabel(entry, { productName: name }).productName
}

/** What is asked for and paid. */
export interface CheckoutOrder {
  intent: PaymentIntent
  slot: SubscriptionSlot
  /** Null where the catalog couldn't be read: the server then offers the tier as it is sold now. */
  orgSkuId: string | null
}

/** A text says why there is nothing to order. */
export function checkoutOrderOf(
  { slot, isUpgrade, orgSkuId, months }: CheckoutProduct,
  entry: OrgSku | null,
  subscriptionId: string | undefined,
): CheckoutOrder | string {
  if (!slot)
    return isUpgrade ? '缺少升档目标方案,请返回会员页重新选择。' : '当前商品不可购买,请返回后重新选择。'
  const order = { slot, orgSkuId: entry?.id ?? null }
  if (isUpgrade) {
    if (!subscriptionId || !entry) return '升档商品信息已变化，请刷新后重试'
    return {
      ...order,
      intent: { intentType: 'subscription_upgrade', subscriptionId, targetOrgSkuId: entry.id },
    }
  }
  if (!entry && (orgSkuId || months)) return CATALOG_CHANGED_TEXT
  return {
    ...order,
    intent: { intentType: 'subscription_start', orgSkuId: entry?.id ?? '', purchaseMode: 'one_time' },
  }
}
