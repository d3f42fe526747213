/*
 * Pins down which way of paying is selected for an offer and what is left to choose from. The
 * previews are variations of one base offer, whose fingerprint "own" shows when the resolver fell
 * back to the offer itself. The second test covers the order in which a next action is looked up.
 */
import { expect, test } from 'vitest'
import { presentation } from '@/shared/payments/testing/samplePayment.ts'
import { resolvePaymentMethodSelection } from './resolvePaymentMethodSelection.ts'

/**
 * Without a type the key `nextAction` is left out, so the resolver's `??` moves on to its next
 * source.
 */
const method = (previewFingerprint: string, type?: 'mini_program_handoff') => ({
  previewFingerprint,
  presentation,
  ...(type && { nextAction: { type } }),
})
const offer = method('own')

test.each([
  { name: 'without a list', preview: offer, selected: 'own', choices: undefined },
  { name: 'of one', preview: { ...offer, paymentMethods: [method('a')] }, selected: 'a', choices: undefined },
  {
    name: 'of two',
    preview: { ...offer, paymentMethods: [method('a'), method('b')] },
    selected: 'a',
    choices: 2,
  },
  {
    name: 'of two, one chosen',
    preview: { ...offer, paymentMethods: [method('a'), method('b')], selectedPreviewFingerprint: 'b' },
    selected: 'b',
    choices: 2,
  },
  {
    name: 'that no longer has the chosen one',
    preview: { ...offer, paymentMethods: [method('a'), method('b')], selectedPreviewFingerprint: 'c' },
    selected: 'own',
    choices: undefined,
  },
  { name: 'that is broken', preview: { ...offer, paymentMethods: [] }, selected: 'own', choices: undefined },
])('a list of methods $name', ({ preview, selected, choices }) => {
  const resolution = resolvePaymentMethodSelection(preview)
  expect(resolution.selectedPreviewFingerprint).toBe(selected)
  // An undefined `choices` stands for a result without a list, not for an empty list.
  expect(resolution.paymentMethods?.length).toBe(choices)
})

test('a method says where its payment goes on, else the offer does', () => {
  const nextOf = (preview: Parameters<typeof resolvePaymentMethodSelection>[0]) =>
    resolvePaymentMethodSelection(preview).selectedNextAction.type
  const elsewhere = method('own', 'mini_program_handoff')
  expect(nextOf({ ...offer, paymentMethods: [method('a', 'mini_program_handoff')] })).toBe(
    'mini_program_handoff',
  )
  // The selected method names no action here, so the offer's own one is taken. With neither,
  // "offer_checkout" remains.
  expect(nextOf({ ...elsewhere, paymentMethods: [method('a')] })).toBe('mini_program_handoff')
  expect(nextOf(offer)).toBe('offer_checkout')
})
