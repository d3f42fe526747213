import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'

/** In place of a fingerprint: the payment goes on in the mini-program. */
export const HANDOFF_ROUTE_SUFFIX = 'mini_program_handoff_required'

/**
 * One stored attempt for each thing bought on each route. Pages look for theirs by the beginning.
 * `routeSuffix` is the fingerprint of the chosen payment method, or stands for the hand-off.
 */
export function paymentAttemptScope(intent: PaymentIntent, routeSuffix: string): string {
  return [intent.intentType, ...identityOf(intent), routeSuffix].join(':')
}

function identityOf(intent: PaymentIntent): string[] {
  switch (intent.intentType) {
    case 'recharge':
      return [intent.currency, intent.amountMinor]
    case 'subscription_start':
      return [intent.orgSkuId, intent.purchaseMode]
    case 'subscription_manual_renewal':
      return [intent.subscriptionId, intent.targetOrgSkuId ?? '-', intent.purchaseMode]
    case 'subscription_upgrade':
      return [intent.subscriptionId, intent.targetOrgSkuId]
    case 'tip':
      return [intent.targetId, intent.targetOrgSkuId]
    case 'credit_pack_purchase':
      return [intent.orgSkuId]
    case 'report_card_purchase':
      return [intent.orgSkuId, intent.businessReference ?? '-']
  }
}
