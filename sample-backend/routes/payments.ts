/*
 * Takes a purchase from preview through checkout to its final status. An intent says what is to be
 * bought, and checkout turns it into a transaction that the account keeps and the status routes
 * look up. A handoff lets the payment continue on another page: it stores the intent under an id
 * that serves as the token in the link, and later remembers the transaction made from it. Status
 * routes call lookAt before they read a transaction, so their answer includes whatever that call
 * changes.
 */
import { type Context, Hono } from 'hono'
import type { ReportCardPurchaseStatus } from '@/api/commerce/parseReportCardPurchaseStatus.ts'
import { newClientId } from '@/shared/clientId.ts'
import { clock } from '@/shared/clock.ts'
import { PAYMENT_HANDOFF_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import { asPlainObject } from '@/shared/values.ts'
import { checkout, previewOption } from '../commerce/checkout.ts'
import { purchaseOf } from '../commerce/pricing.ts'
import { lookAt, settle, type Transaction } from '../commerce/Transaction.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { ownUrl } from '../core/ownUrl.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { isoTime, nowTime } from '../core/sampleTime.ts'
import { SUBSCRIPTION_OFFERS } from '../samples/offers.ts'

/**
 * Thirty minutes, or 1,800,000 ms, used for page grants and for payment handoffs alike.
 */
const GRANT_LIFE_MS = 30 * 60_000

type Call = Context<BackendEnv>

/** A page inside the Android shell may pay for half an hour with this. */
export const paymentGrantRoutes = new Hono<BackendEnv>().post('/context-grants/android', c =>
  c.json({
    grantToken: `grant-${newClientId()}`,
    surface: 'native_shell',
    expiresAt: isoTime(clock.now() + GRANT_LIFE_MS),
  }),
)

export const paymentRoutes = new Hono<BackendEnv>()
  .post('/billing/offer-preview', async c => {
    const { switches } = c.get('account')
    const body = await readBody(c)
    if (switches.isOn('handoffRequired'))
      throw refusal(409, 'PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED', '请到微信小程序完成支付')
    const isCatalog = body.requestType === 'subscription_catalog'
    // A catalogue request ignores any intent in the body and previews one subscription start per
    // offer. Any other request previews its single intent, or an empty one when the body has none.
    const intents = isCatalog
      ? SUBSCRIPTION_OFFERS.map(({ id }) => ({ intentType: 'subscription_start', orgSkuId: id }))
      : [asPlainObject(body.intent) ?? {}]
    return c.json({
      schemaVersion: 'payment_preview.v1',
      requestType: isCatalog ? 'subscription_catalog' : 'single_intent',
      previewedAt: nowTime(),
      options: intents.map(intent => previewOption(c.get('account'), intent)),
    })
  })
  .post('/billing/offer-checkout', async c => {
    const body = await readBody(c)
    return c.json(
      checkout(c.get('account'), asPlainObject(body.intent) ?? {}, c.req.header('idempotency-key')),
    )
  })
  .get('/billing/payment-transactions/:transaction', c => {
    const { status } = looked(c)
    // The release is sent for failed and closed payments; one that is pending or has succeeded
    // goes without the field.
    const isFinal = status === 'failed' || status === 'closed'
    return c.json<Answer<'getPaymentTransactionStatus'>>({
      status,
      ...(isFinal && { attemptDisposition: 'release' }),
    })
  })
  .post('/billing/payment-transactions/:transaction/explicit-cancel', c => {
    const transaction = transactionOf(c)
    // Only a pending transaction is closed, so a cancel that arrives after the payment leaves its
    // result alone. The answer is the same either way, so the client may repeat it.
    if (transaction.status === 'pending') settle(c.get('account'), transaction, 'closed')
    return c.json({ cancelReceiptAcknowledged: true })
  })
  .get('/report-card-purchases/:transaction', c => {
    const { id, status, purchase } = looked(c)
    const { reports, switches } = c.get('account')
    const isPaid = status === 'succeeded'
    const isLate = switches.isOn('benefitsProcessing')
    const report = reports.find(one => one.artifactId === purchase.artifactId)
    // Failed and closed both read as "failed". With the payment made and the delay switch on,
    // fulfilment is "processing" and the report still shows as locked; with the switch off they
    // become "applied" and the report's own access. An unknown report leaves reportAccessStatus
    // out.
    return c.json<ReportCardPurchaseStatus>({
      type: 'report_card_purchase',
      schemaVersion: 'report_card_purchase_status.v1',
      paymentTransactionId: id,
      paymentStatus: isPaid ? 'succeeded' : status === 'pending' ? 'pending' : 'failed',
      fulfillmentStatus: isPaid ? (isLate ? 'processing' : 'applied') : 'not_due',
      ...(report && { reportAccessStatus: isPaid && !isLate ? report.access : 'locked' }),
    })
  })
  .post('/billing/payment-handoffs', async c => {
    const { handoffs } = c.get('account')
    const key = c.req.header('idempotency-key')
    // The check for undefined matters: handoffs made without a key also store undefined, and two
    // unrelated requests would otherwise match.
    const earlier = [...handoffs.values()].find(one => key !== undefined && one.key === key)
    const intent = asPlainObject((await readBody(c)).intent) ?? {}
    // A repeat gets the first handoff with its first intent, whatever the new body says. Storing
    // it again under the same id changes nothing.
    const handoff = earlier ?? { id: `handoff-${newClientId()}`, key, intent }
    handoffs.set(handoff.id, handoff)
    const expiresAt = isoTime(clock.now() + GRANT_LIFE_MS)
    return c.json<Answer<'createPaymentHandoff'>>({
      handoffId: handoff.id,
      expiresAt,
      urlLink: ownUrl(c, `${PAYMENT_HANDOFF_PAGE_PATH}?t=${handoff.id}`),
    })
  })
  .post('/billing/payment-handoffs/claim', async c => {
    const token = requiredText(await readBody(c), 'token')
    // Looks through every account, because the link may be opened by someone other than the one
    // who began the payment.
    const owner = [...c.get('world').accounts()].find(one => one.handoffs.has(token))
    const handoff = owner?.handoffs.get(token)
    if (!owner || !handoff) throw refusal(404, 'PAYMENT_HANDOFF_NOT_FOUND', '这笔待支付已经不在了')
    // The title is worked out for the owner, not the caller, and before the mismatch check, since
    // that refusal also names the product.
    const title = purchaseOf(owner, handoff.intent)?.title ?? ''
    const purchaseQuantity = Number(handoff.intent.purchaseQuantity ?? 1)
    if (owner !== c.get('account'))
      throw refusal(409, 'PAYMENT_HANDOFF_ACTOR_MISMATCH', '这笔支付由另一个账号发起', {
        vars: { productTitle: title, purchaseQuantity },
      })
    return c.json<Answer<'claimPaymentHandoff'>>({
      handoffId: handoff.id,
      intent: handoff.intent as PaymentIntent,
      product: { title, purchaseQuantity },
    })
  })
  .get('/billing/payment-handoffs/:handoff', c => {
    const { transactionId } = handoffOf(c)
    // The transaction id is missing until the handoff's checkout has run. "Claimed" below
    // therefore means that a transaction exists, not that the claim route was called.
    const transaction = c.get('account').transactions.get(transactionId ?? '')
    if (transaction) lookAt(c.get('account'), transaction)
    return c.json<Answer<'getPaymentHandoffStatus'>>({
      status: transaction ? 'claimed' : 'pending',
      ...(transaction && { payment: { status: transaction.status, paymentTransactionId: transaction.id } }),
    })
  })
  .post('/billing/payment-handoffs/:handoff/checkout', c => {
    const handoff = handoffOf(c)
    const earlier = c.get('account').transactions.get(handoff.transactionId ?? '')
    const isOver = earlier?.status === 'closed' || earlier?.status === 'failed'
    // The first checkout uses the handoff's id as its idempotency key, and a repeat during or
    // after a successful payment uses the same key. Once the attempt has failed or closed, a fresh
    // key lets checkout begin a new one.
    const key = isOver ? newClientId() : (earlier?.key ?? handoff.id)
    const answer = checkout(c.get('account'), handoff.intent, key)
    // Links the handoff to its latest attempt; the status route and the next checkout both start
    // from this id.
    handoff.transactionId = answer.paymentTransactionId
    return c.json(answer)
  })

/**
 * Looks in the caller's own handoffs, so another account's id gets the same 404 as an unknown one.
 */
function handoffOf(c: Call) {
  const handoff = c.get('account').handoffs.get(c.req.param('handoff') ?? '')
  if (!handoff) throw refusal(404, 'PAYMENT_HANDOFF_NOT_FOUND', '这笔待支付已经不在了')
  return handoff
}

/**
 * Finds the transaction as stored, without bringing it up to date; the cancel route uses it
 * directly, the status routes go through looked.
 */
function transactionOf(c: Call): Transaction {
  const transaction = c.get('account').transactions.get(c.req.param('transaction') ?? '')
  if (!transaction) throw refusal(404, 'PAYMENT_TRANSACTION_NOT_FOUND', '没有找到这笔支付')
  return transaction
}

/**
 * Calls lookAt before handing the transaction over, so callers that pick out the status at once
 * read it after that step.
 */
function looked(c: Call) {
  const transaction = transactionOf(c)
  lookAt(c.get('account'), transaction)
  return transaction
}
