/*
 * Covers the way from a server offer to the place where it is paid. Presentations are validated
 * first, then a method is picked from the offer, then it is decided whether the browser may check
 * out itself, and last whether the payment moves to the mini-program. The refusal thrown by the
 * local checkout is fed into the route choice, which ties the two modules together.
 */
import { describe, expect, test } from 'vitest'
import { assertLocallyExecutable, localCheckoutDecision } from './localCheckout.ts'
import { isStoredPaymentPresentation, isValidPaymentPresentation } from './PaymentPresentation.ts'
import {
  classifyPaymentMethods,
  PaymentMethodListError,
  parseExecutablePreviewFingerprints,
} from './paymentMethods.ts'
import { choosePaymentRoute } from './paymentRoute.ts'
import { presentation } from './testing/samplePayment.ts'

/**
 * Three distinct fingerprints, so a result shows whether the offer's own method or a listed one
 * was picked.
 */
const wechat = { previewFingerprint: 'fp-wechat', presentation }
const web = { previewFingerprint: 'fp-web', presentation, nextAction: { type: 'offer_checkout' as const } }
const offer = { previewFingerprint: 'fp-offer', presentation }

// Each case changes one field of a valid sample. The server check is strict about keys and amount,
// the stored check only about the listed texts: 81 characters exceed the limit of 80 but are fine
// in storage.
test.each([
  { name: 'a complete one', change: {}, isValid: true, isStored: true },
  { name: 'no channel glyph', change: { channelGlyph: '' }, isValid: true, isStored: true },
  { name: 'a blank amount', change: { amountText: '  ' }, isValid: false, isStored: true },
  { name: 'a very long amount', change: { amountText: '9'.repeat(81) }, isValid: false, isStored: true },
  { name: 'an unknown key', change: { note: '' }, isValid: false, isStored: true },
  { name: 'an unlisted tone', change: { channelTone: 'blue' }, isValid: false, isStored: false },
  {
    name: 'three full stops',
    change: { waitingText: '正在拉起微信支付...' },
    isValid: false,
    isStored: false,
  },
])('a presentation with $name', ({ change, isValid, isStored }) => {
  const value = { ...presentation, ...change }
  expect(isValidPaymentPresentation(value)).toBe(isValid)
  expect(isStoredPaymentPresentation(value)).toBe(isStored)
})

describe('the payment method', () => {
  test('is the offer’s own when none are listed, whatever was selected', () => {
    // A selection is ignored without a list, and the result must not carry it along: selected
    // equals the plain offer.
    expect(classifyPaymentMethods({ ...offer, selectedPreviewFingerprint: 'fp-web' })).toEqual({
      status: 'default',
      showSelector: false,
      selected: offer,
    })
  })

  test('is the only listed one, whatever was selected', () => {
    // "fp-gone" matches nothing, yet it doesn't throw, because a single method is returned before
    // the selection is read.
    const only = { ...offer, paymentMethods: [web], selectedPreviewFingerprint: 'fp-gone' }
    expect(classifyPaymentMethods(only)).toEqual({ status: 'single', showSelector: false, selected: web })
  })

  test('is the selected one of several, else the first', () => {
    const several = { ...offer, paymentMethods: [wechat, web] }
    // With nothing selected, the first in the server's order wins.
    expect(classifyPaymentMethods(several)).toMatchObject({ showSelector: true, selected: wechat })
    const chosen = { ...several, selectedPreviewFingerprint: 'fp-web' }
    expect(classifyPaymentMethods(chosen)).toMatchObject({ status: 'multi', selected: web })
    // A selection that has gone from the list must throw; falling back to the first would silently
    // switch the user's payment method.
    expect(() => classifyPaymentMethods({ ...several, selectedPreviewFingerprint: 'fp-gone' })).toThrow(
      'selected payment method is not in the server list',
    )
  })

  // Only an undefined list means "none listed". Null and an empty list count as damaged, as does
  // one with a single bad entry.
  test.each([
    { name: 'is empty', paymentMethods: [] },
    { name: 'is null', paymentMethods: null },
    { name: 'has a foreign key', paymentMethods: [{ ...web, note: '' }] },
    { name: 'has a long fingerprint', paymentMethods: [{ ...web, previewFingerprint: 'f'.repeat(81) }] },
    {
      name: 'has a wide action',
      paymentMethods: [{ ...web, nextAction: { type: 'offer_checkout', to: '' } }],
    },
  ])('can’t be told from a list that $name', ({ paymentMethods }) => {
    // Checks the class exported by paymentMethods.ts, since toThrow with a class tests by
    // instanceof.
    expect(() => classifyPaymentMethods({ ...offer, paymentMethods })).toThrow(PaymentMethodListError)
  })
})

test('a browser checks out only what the server lists for it', () => {
  const listed = { ...offer, paymentMethods: [web], executablePreviewFingerprints: ['fp-web'] }
  expect(localCheckoutDecision(listed)).toBe('local_checkout')
  // This offer lists no executable fingerprints, so nothing proves that the browser may pay.
  expect(localCheckoutDecision(offer)).toBe('handoff')
  // "fp-offer" is the offer's own fingerprint, but the listed method "fp-web" is the selected one,
  // and that is what gets compared.
  expect(localCheckoutDecision({ ...listed, executablePreviewFingerprints: ['fp-offer'] })).toBe('handoff')
  // The empty list makes classifyPaymentMethods throw; the decision catches that and answers with
  // the hand-off.
  expect(localCheckoutDecision({ ...listed, paymentMethods: [] })).toBe('handoff')
  expect(() => parseExecutablePreviewFingerprints(['fp', ' '])).toThrow(
    'invalid executablePreviewFingerprints',
  )

  // The error is caught by hand because the next step needs the object itself. If nothing were
  // thrown, refusal would stay undefined and the route would be local, failing the test.
  let refusal: unknown
  try {
    assertLocallyExecutable(offer)
  } catch (error) {
    refusal = error
  }
  expect(choosePaymentRoute({ error: refusal })).toBe('mini_program_handoff')
})

/**
 * The reason code matters as much as the flag: a sold-out offer is unavailable too, but moving to
 * the mini-program wouldn't help it.
 */
const available = { available: true }
const noRoute = { available: false, reasonCode: 'PAYMENT_ROUTE_UNAVAILABLE' }
const soldOut = { available: false, reasonCode: 'SOLD_OUT' }

// One payable offer keeps the payment here, even beside one without a route. If none is payable, a
// single missing route is enough for the hand-off, while sold out alone is not.
test.each([
  { name: 'nothing is known', signal: undefined, isHandoff: false },
  { name: 'one offer can be paid here', signal: { offers: [available, noRoute] }, isHandoff: false },
  { name: 'no offer has a way here', signal: { offers: [soldOut, noRoute] }, isHandoff: true },
  { name: 'offers are missing for other reasons', signal: { offers: [soldOut] }, isHandoff: false },
  { name: 'the preview has no way here', signal: { preview: { options: [noRoute] } }, isHandoff: true },
  { name: 'the offer has no way here', signal: { offer: noRoute }, isHandoff: true },
  {
    name: 'the server asks for the mini-program',
    signal: { error: { body: { code: 'PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED' } } },
    isHandoff: true,
  },
  { name: 'a request failed otherwise', signal: { error: new Error('offline') }, isHandoff: false },
])('a payment moves to the mini-program when $name: $isHandoff', ({ signal, isHandoff }) => {
  // A signal that is undefined or an ordinary request error leaves the payment on the local route.
  expect(choosePaymentRoute(signal)).toBe(isHandoff ? 'mini_program_handoff' : 'local_launch')
})
