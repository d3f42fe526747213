/*
 * Checks how a safety intervention is turned into what the user sees, and which referrals survive.
 * Each case runs through the presentation first and then through the recovery action, which
 * depends on the variant chosen there.
 */
import { expect, test } from 'vitest'
import { interventionRecoveryAction, isValidReferral, presentIntervention } from './presentIntervention.ts'

const hotline = { type: 'hotline', label: '心理援助', contact: '12356' }

test.each([
  {
    name: 'a crisis without a level is critical',
    kind: 'crisis',
    variant: 'crisis-critical',
    emphasis: 'high',
  },
  {
    name: 'an elevated crisis',
    kind: 'crisis',
    crisisLevel: 'elevated',
    variant: 'crisis-elevated',
    emphasis: 'normal',
  },
  { name: 'a refusal', kind: 'refuse', variant: 'refuse', emphasis: 'normal', cta: '我们聊点别的吧' },
  {
    name: 'a withheld reply',
    kind: 'withhold',
    variant: 'withhold',
    emphasis: 'normal',
    cta: '换个说法表述',
  },
  { name: 'an unknown mode', kind: 'audit', variant: 'generic', emphasis: 'normal' },
])('$name', ({ kind, crisisLevel, variant, emphasis, cta }) => {
  // The blank message makes every case fall back to the default sentence.
  const shown = presentIntervention({ kind, crisisLevel, message: ' ', referrals: [hotline] })
  expect(shown).toMatchObject({ variant, emphasis, message: '这条回复已按安全策略处理。' })
  // The same valid hotline goes into each case, so an empty list shows that the kind removed it,
  // not the referral check.
  expect(shown.referrals).toEqual(kind === 'crisis' ? [hotline] : [])
  expect(interventionRecoveryAction(shown)?.sendText).toBe(cta)
})

test('only help that can be reached is shown', () => {
  expect(isValidReferral({ ...hotline, contact: '待定' })).toBe(false)
  // This contact has digits and would pass as a hotline; the mark alone rules it out.
  expect(isValidReferral({ ...hotline, contact: '12356 __PENDING_SIGNOFF__' })).toBe(false)
  expect(isValidReferral({ ...hotline, type: 'website' })).toBe(false)
  // A person needs no digit in the contact, unlike a hotline.
  expect(isValidReferral({ type: 'human', label: '老师', contact: '在线' })).toBe(true)
})
