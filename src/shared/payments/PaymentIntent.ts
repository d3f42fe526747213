export type PurchaseMode = 'one_time' | 'auto_renew'

interface UnitPurchase {
  orgSkuId: string
  /** 2 to 10; left out for a single unit. */
  purchaseQuantity?: number
}

export interface ReportCardIntent extends UnitPurchase {
  intentType: 'report_card_purchase'
  /** The report that the card is bought for. */
  businessReference?: string
}

/** What is bought. The server gets it unchanged with each preview, checkout and hand-off. */
export type PaymentIntent =
  | { intentType: 'recharge'; currency: string; amountMinor: string }
  | { intentType: 'subscription_start'; orgSkuId: string; purchaseMode: PurchaseMode }
  | {
      intentType: 'subscription_manual_renewal'
      subscriptionId: string
      targetOrgSkuId?: string
      purchaseMode: PurchaseMode
    }
  | { intentType: 'subscription_upgrade'; subscriptionId: string; targetOrgSkuId: string }
  | { intentType: 'tip'; targetId: string; targetOrgSkuId: string }
  | ({ intentType: 'credit_pack_purchase' } & UnitPurchase)
  | ReportCardIntent
