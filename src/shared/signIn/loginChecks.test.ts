/*
 * Covers what the login form relies on: phone numbers by region, the conditions for each button,
 * the cleaning of typed digits and the calling codes. Numbers are national ones, without the
 * calling code.
 */
import { expect, test } from 'vitest'
import { countryRegions, dialCodeForRegion } from './countryRegions.ts'
import { canPasswordLogin, canSendOtp, canVerifyOtp, isValidPhoneForRegion } from './loginChecks.ts'
import { isValidOtp, sanitizeOtp, sanitizeOtpOrNull } from './otpRules.ts'
import { sanitizePhoneDigits } from './phoneRules.ts'

// 10000000000 has as many digits as a Chinese mobile number but fits no number range, so length
// alone doesn't pass. An unknown region gives false.
test.each([
  ['13800000001', 'CN', true],
  ['10000000000', 'CN', false],
  ['91234567', 'HK', true],
  ['7911123456', 'GB', true],
  ['13800000001', 'XX', false],
  ['', 'CN', false],
])('%s is a number in %s: %s', (phone, region, valid) => {
  expect(isValidPhoneForRegion(phone, region)).toBe(valid)
})

test('the buttons wait for a real number and what goes with it', () => {
  const phone = { phone: '13800000001', region: 'CN' }
  expect(canSendOtp({ ...phone, cooldownSeconds: 0 })).toBe(true)
  expect(canSendOtp({ ...phone, cooldownSeconds: 1 })).toBe(false)
  expect(canVerifyOtp({ ...phone, otp: '12345' })).toBe(false)
  // Eight characters are enough to sign in, though the rule for new passwords refuses Chinese
  // ones.
  expect(canPasswordLogin({ ...phone, password: '密码密码密码密码' })).toBe(true)
  expect(canPasswordLogin({ phone: '10000000000', region: 'CN', password: 'tavik1234' })).toBe(false)
})

test('typed numbers keep their digits, as many as the region has', () => {
  // Twelve digits are typed, and the twelfth is cut.
  expect(sanitizePhoneDigits('138-0000 00012', 'CN')).toBe('13800000001')
  // Full-width digits are dropped, not converted; of the 16 left, 15 stay.
  expect(sanitizePhoneDigits('１２３4567890123456789', 'ZW')).toBe('456789012345678')
})

test('a code is exactly six digits', () => {
  expect(sanitizeOtp('1 2 3 4 5 6 7')).toBe('123456')
  // An empty text becomes null, while an unfinished code is kept.
  expect([null, '', '12'].map(sanitizeOtpOrNull)).toEqual([null, null, '12'])
  // The last one shows that a trailing line break isn't overlooked.
  expect(['123456', '12345', '1234567', '12345a', '123456\n'].map(isValidOtp)).toEqual([
    true,
    false,
    false,
    false,
    false,
  ])
})

test('every region has its calling code; an unknown one counts as China', () => {
  expect(countryRegions).toHaveLength(245)
  expect([' hk ', 'ZZ', ''].map(dialCodeForRegion)).toEqual(['852', '86', '86'])
})
