/*
 * Pins down how strictly answers about prices, checkouts and card purchases are read. A checkout
 * or a card preview that doesn't fit throws, an offer without a usable price is turned into an
 * unavailable one, and a purchase status this client can't handle becomes an "unsupported" result.
 * The samples at the top are valid answers; tests spread them and replace single fields, so a
 * refusal can be traced to that field.
 */
import { describe, expect, test } from 'vitest'
import { PaymentMethodListError } from '@/shared/payments/paymentMethods.ts'
import { presentation } from '@/shared/payments/testing/samplePayment.ts'
import type { PlainObject } from '@/shared/values.ts'
import { normalizeOfferPreview } from './normalizeOfferPreview.ts'
import { parseOfferCheckout } from './parseOfferCheckout.ts'
import { parseReportCardPurchasePreview } from './parseReportCardPurchasePreview.ts'
import { parseReportCardPurchaseStatus } from './parseReportCardPurchaseStatus.ts'

const price = { currency: 'CNY', amountMinor: '1990' }
const checkout = {
  outcome: 'created',
  paymentTransactionId: 'tx',
  status: 'pending',
  amount: price,
  presentation,
}
/**
 * Quantity 10 is the highest accepted, and it is text: `'11'` and the number 1 are both refused
 * below.
 */
const apple = {
  launchType: 'apple_iap',
  paymentTransactionId: 'tx',
  schemaVersion: 'apple_iap_client_launch.v2',
  purchaseAttemptId: 'a',
  productId: 'p',
  appAccountToken: 't',
  expected: { productType: 'CONSUMABLE', price, quantity: '10' },
}
const xpay = {
  launchType: 'wechat_xpay_virtual',
  paymentTransactionId: 'tx',
  mode: 'short_series_goods',
  signData: 's',
  paySig: 'p',
  signature: 'g',
}
/**
 * Makes an address of an exact length, to test both sides of the limit: 2048 passes, 2049 doesn't.
 */
const h5 = (length: number) => ({
  launchType: 'wechat_h5',
  paymentTransactionId: 'tx',
  h5Url: 'u'.repeat(length),
})

describe('the answer to a checkout', () => {
  test('keeps what it is known for', () => {
    // An unknown field at the top is dropped quietly, whereas one inside the amount or the launch
    // has the whole answer refused.
    expect(parseOfferCheckout({ ...checkout, extra: 1 })).toEqual(checkout)
    // A decimal amount is accepted as text and handed on unchanged, not converted to 1990.
    const decimal = { ...checkout, amount: { currency: 'CNY', amountMinor: '19.90' } }
    expect(parseOfferCheckout(decimal).amount.amountMinor).toBe('19.90')
  })

  test.each<{ name: string; clientLaunch: unknown }>([
    { name: 'Apple without an offer', clientLaunch: apple },
    { name: 'Apple with an offer', clientLaunch: { ...apple, offer: { type: 'introductory' } } },
    { name: 'a long address', clientLaunch: h5(2048) },
    { name: 'a virtual order', clientLaunch: xpay },
    {
      name: 'a launch inside WeChat',
      clientLaunch: { launchType: 'wechat_jsapi', paymentTransactionId: 'tx', jsapi: { sign: 's' } },
    },
  ])('takes $name', ({ clientLaunch }) => {
    // `toBe` asks for the very object that came in: the launch is checked but not copied or
    // trimmed.
    expect(parseOfferCheckout({ ...checkout, clientLaunch }).clientLaunch).toBe(clientLaunch)
  })

  // Leaving `clientLaunch` out is fine, as `checkout` itself shows, but `null` is not; the same
  // goes for Apple's `offer`. The launch type `toString` guards against looking types up in a
  // plain object, where an inherited name would be found.
  test.each<{ name: string; change: PlainObject }>([
    { name: 'an amount with a third key', change: { amount: { ...price, note: '' } } },
    { name: 'a blank amount', change: { amount: { ...price, amountMinor: ' ' } } },
    { name: 'a long id', change: { paymentTransactionId: 'x'.repeat(81) } },
    { name: 'an unknown status', change: { status: 'done' } },
    {
      name: 'a presentation of its own',
      change: { presentation: { ...presentation, channelText: '微信 支付' } },
    },
    { name: 'no launch at all', change: { clientLaunch: null } },
    { name: 'an unknown launch', change: { clientLaunch: { ...xpay, launchType: 'toString' } } },
    { name: 'a longer address', change: { clientLaunch: h5(2049) } },
    { name: 'another mode', change: { clientLaunch: { ...xpay, mode: 'goods' } } },
    { name: 'a key too many', change: { clientLaunch: { ...xpay, offer: {} } } },
    { name: 'an empty offer', change: { clientLaunch: { ...apple, offer: null } } },
    {
      name: 'a quantity that is a number',
      change: { clientLaunch: { ...apple, expected: { ...apple.expected, quantity: 1 } } },
    },
    {
      name: 'eleven pieces',
      change: { clientLaunch: { ...apple, expected: { ...apple.expected, quantity: '11' } } },
    },
  ])('refuses $name', ({ change }) => {
    // Given an `Error`, `toThrow` compares the whole message, so every refusal has to use this one
    // text.
    expect(() => parseOfferCheckout({ ...checkout, ...change })).toThrow(
      new Error('invalid payment offer checkout response'),
    )
  })
})

const option = {
  available: true,
  purchaseMode: 'one_time',
  orgSkuId: 'card-1',
  previewFingerprint: 'fp',
  listPrice: price,
  payablePrice: price,
  creditsGranted: '0',
  presentation,
}
describe('the price of an offer', () => {
  const offer = { ...option, paymentMethods: [{ previewFingerprint: 'fp', presentation }] }

  test('stays as it came, with whatever else came along', () => {
    // Entries that aren't offers pass through untouched. The empty method list does no harm on an
    // unavailable option, though on an available one it throws, as shown further down.
    const body = { schemaVersion: 'any', options: ['text', offer, { available: false, paymentMethods: [] }] }
    expect(normalizeOfferPreview(body)).toEqual(body)
    expect(normalizeOfferPreview('text')).toBe('text')
  })

  test.each<PlainObject>([
    { presentation: undefined },
    { presentation: { ...presentation, amountText: '' } },
    { payablePrice: null },
    { previewFingerprint: undefined },
  ])('is no offer with %o', change => {
    // The sound offer comes second to show that one missing price takes only its own option out,
    // not the list.
    const { options } = normalizeOfferPreview({ options: [{ ...offer, ...change }, offer] })
    expect(options).toMatchObject([{ available: false, reasonCode: 'PRICE_MISSING' }, { available: true }])
  })

  test('is refused with a broken list of payment methods', () => {
    expect(() => normalizeOfferPreview({ options: [{ ...offer, paymentMethods: [] }] })).toThrow(
      PaymentMethodListError,
    )
  })
})

/**
 * `change` goes into the single option, `more` into the body around it; `more` comes last, so it
 * can replace `options` altogether.
 */
const preview = (change: PlainObject = {}, more: PlainObject = {}) => ({
  schemaVersion: 'payment_preview.v1',
  requestType: 'single_intent',
  options: [{ ...option, ...change }],
  previewedAt: '2026-01-01T00:00:00.123456Z',
  ...more,
})
const intent = { intentType: 'report_card_purchase', orgSkuId: 'card-1' } as const

describe('the price of a report card', () => {
  test('is copied without what was only checked', () => {
    const cards = { reportCardType: 'bazi', reportCardQuantity: 2 }
    // Takes out the fields that are checked but not copied; the rest, with the card's type and
    // quantity, is the expected offer. The time keeps its six decimals, which a trip through
    // `Date` would cut to three.
    const { available, purchaseMode, creditsGranted, ...offer } = option
    expect(
      parseReportCardPurchasePreview(preview({ ...cards, productType: 'report_card_purchase' }), intent),
    ).toEqual({
      type: 'report_card_purchase',
      schemaVersion: 'payment_preview.v1',
      availability: 'available',
      previewedAt: '2026-01-01T00:00:00.123456Z',
      offer: { ...offer, ...cards },
    })
  })

  test('may be missing, with a reason', () => {
    // An unavailable option needs no SKU, but one that names a SKU must name the card that was
    // asked for.
    const soldOut = { available: false, purchaseMode: 'one_time', reasonCode: 'SOLD_OUT' }
    const answer = parseReportCardPurchasePreview(preview({}, { options: [soldOut] }), intent)
    expect(answer).toMatchObject({ availability: 'unavailable', reasonCode: 'SOLD_OUT' })
    const other = preview({}, { options: [{ ...soldOut, orgSkuId: 'card-2' }] })
    expect(() => parseReportCardPurchasePreview(other, intent)).toThrow(
      'invalid unavailable report-card preview option',
    )
  })

  const invalidOption = 'invalid available report-card preview option'
  const invalidBody = 'invalid report-card preview payload'
  // The message tells which layer refused: the body as a whole, the option, the version or the
  // payment methods. The case with a foreign version has no other field, so it gets its message
  // only if the version is checked before the rest.
  test.each([
    { name: 'another card', body: preview({ orgSkuId: 'card-2' }), message: invalidOption },
    { name: 'a type without a number', body: preview({ reportCardType: 'bazi' }), message: invalidOption },
    { name: 'credits as a number', body: preview({ creditsGranted: 0 }), message: invalidOption },
    { name: 'renewal terms', body: preview({ recurringRenewal: {} }), message: invalidOption },
    { name: 'two options', body: preview({}, { options: [option, option] }), message: invalidBody },
    { name: 'a catalog', body: preview({}, { requestType: 'subscription_catalog' }), message: invalidBody },
    {
      name: 'another version, before anything else',
      body: { schemaVersion: 'payment_preview.v2' },
      message: 'unsupported report-card preview schema version',
    },
    {
      name: 'a bad method',
      body: preview({ paymentMethods: [] }),
      message: 'invalid paymentMethods projection',
    },
  ])('is refused for $name', ({ body, message }) => {
    expect(() => parseReportCardPurchasePreview(body, intent)).toThrow(message)
  })
})

describe('the status of a card purchase', () => {
  const status = {
    type: 'report_card_purchase',
    schemaVersion: 'report_card_purchase_status.v1',
    paymentTransactionId: 'tx',
    paymentStatus: 'succeeded',
    fulfillmentStatus: 'applied',
  }

  // Payment, fulfillment and report access are judged together. A payment still pending goes with
  // `not_due` but not with a report being unlocked; `failed` can't go with `applied`, nor
  // `succeeded` with `not_due`. Once paid, `processing` may leave the report locked, while
  // `blocked` contradicts an unlocked one.
  test.each([
    ['pending', 'not_due', undefined, true],
    ['pending', 'not_due', 'unlocking', false],
    ['failed', 'applied', undefined, false],
    ['succeeded', 'not_due', undefined, false],
    ['succeeded', 'processing', 'locked', true],
    ['succeeded', 'blocked', 'unlocked', false],
    ['succeeded', 'applied', 'unlocked', true],
  ])('%s, %s, report %s: %s', (paymentStatus, fulfillmentStatus, reportAccessStatus, isReady) => {
    // The access status is optional, so without one the key is left out and not set to undefined.
    const body = {
      ...status,
      paymentStatus,
      fulfillmentStatus,
      ...(reportAccessStatus && { reportAccessStatus }),
    }
    expect(parseReportCardPurchaseStatus(body)).toEqual(
      isReady ? { kind: 'ready', status: body } : { kind: 'unsupported', reason: 'unsupported_state' },
    )
  })

  // The order of the checks shows here: `v2` together with an extra field reports the version, not
  // the payload. A type is repeated as `observedType` only if it is text, so 5 isn't. An unknown
  // payment status counts as an unsupported state, not as a broken payload.
  test.each([
    { change: { type: 5 }, read: { reason: 'unsupported_type' } },
    { change: { type: 'tip' }, read: { reason: 'unsupported_type', observedType: 'tip' } },
    {
      change: { schemaVersion: 'v2', extra: 1 },
      read: { reason: 'unsupported_schema_version', observedSchemaVersion: 'v2' },
    },
    { change: { extra: 1 }, read: { reason: 'invalid_payload' } },
    { change: { paymentStatus: 'closed' }, read: { reason: 'unsupported_state' } },
  ])('with $change is not for this client', ({ change, read }) => {
    expect(parseReportCardPurchaseStatus({ ...status, ...change })).toEqual({ kind: 'unsupported', ...read })
  })
})
