/*
 * Quotes an intent for a preview, and begins a payment or takes one up again. Both ways price
 * through purchaseOf, so they agree as long as the account's price rise stays the same. A payment
 * is kept in account.transactions together with its key, which is how a repeated checkout finds
 * it. Nothing is delivered here: the purchase waits inside the transaction until settle runs.
 */
import { createHash } from 'node:crypto'
import type { PreviewOption } from '@/api/commerce/normalizeOfferPreview.ts'
import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import { newClientId } from '@/shared/clientId.ts'
import { clock } from '@/shared/clock.ts'
import { textOf } from '@/shared/looseFields.ts'
import type { MinorAmount } from '@/shared/payments/MinorAmount.ts'
import type { PaymentPresentation } from '@/shared/payments/PaymentPresentation.ts'
import type { Account } from '../core/Account.ts'
import type { Answer } from '../core/Answer.ts'
import type { Body } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { type Purchase, purchaseOf } from './pricing.ts'
import { createTransaction } from './Transaction.ts'
import { creditsOf } from './Wallet.ts'

const CREDIT_CAP = 1_000_000
const DRIFT_CENTS = 100

/** The client launches a payment only when the checkout repeats this exactly. */
const presentationOf = (cents: number): PaymentPresentation => ({
  currencySymbol: '¥',
  amountText: (cents / 100).toFixed(2),
  channelText: '微信支付',
  channelGlyph: '微',
  channelTone: 'wechat',
  waitingText: '正在拉起微信支付…',
})

/**
 * Amounts travel as whole cents in text: 1250 cents are '1250' here, but '12.50' in
 * presentationOf.
 */
const amount = (cents: number): MinorAmount => ({ currency: 'CNY', amountMinor: String(cents) })

/**
 * Depends on the item and the payable amount alone, so the same offer at the same price gives the
 * same fingerprint, and a price rise gives another.
 */
const fingerprintOf = ({ orgSkuId, payableCents }: Purchase) =>
  `fp-${createHash('sha256').update(`${orgSkuId} ${payableCents}`).digest('hex').slice(0, 24)}`

/**
 * Leaves the account as it is. An item that is off sale is an ordinary answer here, whereas
 * checkout throws a refusal for it.
 */
export function previewOption(account: Account, intent: Body): PreviewOption {
  const purchase = purchaseOf(account, intent)
  if (!purchase || account.switches.isOn('offerUnavailable')) {
    const orgSkuId = textOf(intent.orgSkuId ?? intent.targetOrgSkuId)
    return { available: false, purchaseMode: 'one_time', reasonCode: 'OFFER_NOT_ON_SALE', orgSkuId }
  }
  return {
    available: true,
    purchaseMode: 'one_time',
    orgSkuId: purchase.orgSkuId,
    productType: purchase.productType,
    previewFingerprint: fingerprintOf(purchase),
    listPrice: amount(purchase.listCents),
    payablePrice: amount(purchase.payableCents),
    creditsGranted: String(purchase.credits),
    presentation: presentationOf(purchase.payableCents),
  }
}

/** With the key of an earlier checkout the same payment goes on. */
export function checkout(
  account: Account,
  intent: Body,
  key = newClientId(),
): Answer<'paymentOfferCheckout'> {
  const { transactions, switches, wallet } = account
  // From now on previews say so, too.
  if (switches.isOn('priceDrift')) account.priceRiseCents = DRIFT_CENTS
  // Has to come after the rise is set, so that this very checkout already costs more. The rise is
  // assigned and not added up: a second checkout is still 100 cents dearer, not 200.
  const purchase = purchaseOf(account, intent)
  if (!purchase || switches.isOn('offerUnavailable'))
    throw refusal(409, 'OFFER_NOT_ON_SALE', '这一项暂时买不了')
  // Reaching the cap exactly is allowed: 990,000 credits plus a pack of 10,000 passes, and one
  // credit more does not. The check below applies it to credit packs only, though memberships
  // bring credits as well.
  const isOverCap = creditsOf(wallet) + purchase.credits > CREDIT_CAP
  if (purchase.productType === 'credit_pack_purchase' && (isOverCap || switches.isOn('overCreditCap')))
    throw refusal(409, 'BILLING_RECHARGE_BALANCE_CAP_REACHED', '积分已接近上限，先用一些再来充值')
  if (intent.intentType === 'subscription_upgrade' && switches.isOn('planSwitchPending'))
    throw refusal(409, 'BILLING_PENDING_PLAN_SWITCH_EXISTS', '已有变更在处理中,请稍后再试')

  // The map is keyed by transaction id, so the key has to be searched for among the values. The
  // refusals above come first and can therefore also stop a repeated checkout.
  const earlier = [...transactions.values()].find(one => one.key === key)
  const transaction = earlier ?? { ...createTransaction(purchase), key }
  transactions.set(transaction.id, transaction)
  // Read from the transaction, not from the purchase priced above. A payment begun at 1000 cents
  // stays at 1000 when its key comes back after a rise of 100.
  const cents = transaction.purchase.payableCents
  return {
    outcome: earlier ? 'reused' : 'created',
    paymentTransactionId: transaction.id,
    status: transaction.status,
    amount: amount(cents),
    presentation: presentationOf(cents),
    ...(transaction.status === 'pending' && { clientLaunch: wechatLaunch(transaction.id) }),
  }
}

/**
 * The prepayid follows from the transaction id, so a payment taken up again keeps it, while the
 * nonce and the timestamp are made anew. The clock's milliseconds become whole seconds.
 */
const wechatLaunch = (paymentTransactionId: string): ClientLaunch => ({
  launchType: 'wechat_app',
  paymentTransactionId,
  appPay: {
    appid: 'wx-sample',
    partnerid: '1900000000',
    prepayid: `wx-${paymentTransactionId}`,
    noncestr: newClientId(),
    timestamp: String(Math.floor(clock.now() / 1000)),
    sign: 'sample-signature',
    package: 'Sign=WXPay',
  },
})
