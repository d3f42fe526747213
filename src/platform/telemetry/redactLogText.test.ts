/*
 * Pairs raw log texts with their redacted form: addresses, mobile numbers, and named values in
 * prose, JSON and JSON within JSON.
 */
import { expect, test } from 'vitest'
import { redactLogText } from './redactLogText.ts'

test.each([
  ['GET https://a.example/x?token=1&b=2 failed', 'GET https://a.example/x failed'],
  ['open "http://a.example/#/x" now', 'open "http://a.example/#/x" now'],
  ['call 13812345678 now', 'call 138****5678 now'],
  ['order 138123456789', 'order 138123456789'],
  ['phone:13812345678, next', 'phone:[redacted], next'],
  [
    'userName = Li 生日：1990-01-01，昵称＝小明。',
    'userName = [redacted] 生日：[redacted]，昵称＝[redacted]。',
  ],
  [
    '{"mobile":"138 1234 5678","idcard":"11010119900101","n":1}',
    '{"mobile":"[redacted]","idcard":"[redacted]","n":1}',
  ],
  ['{"name":"Li \\"Lei\\", Jr","birthday":19900101}', '{"name":"[redacted]","birthday":[redacted]'],
  ['{"body":"{\\"name\\":\\"Li Lei\\",\\"n\\":1}"}', '{"body":"{\\"name\\":\\"[redacted]\\",\\"n\\":1}"}'],
  ['{"name":"Li L', '{"name":"[redacted]"'],
])('%s', (text, redacted) => {
  // The limit of 512 is longer than any sample, so the cut plays no part here.
  expect(redactLogText(text, 512)).toBe(redacted)
})

test('a long text is cut after it was redacted', () => {
  // Cutting first would leave "call 1381234", whose seven digits no longer match a mobile number
  // and would stay readable.
  expect(redactLogText('call 13812345678', 12)).toBe('call 138****')
})
