/*
 * Checks the texts and hints that the two describing functions make of an error. Each case is
 * built as an HttpError, with or without an answer from the server.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import { describeChannelError, describePasswordRefusal } from './loginRefusals.ts'

/**
 * The code and its vars go inside the body, where the functions look for them; the status stands
 * beside it.
 */
const refusal = (status: number, code: string, vars?: object) =>
  new HttpError('http', '', { status, body: { code, vars } })

// The count may come as a number or as digits, and zero is never announced. The code "toString"
// must not find the method that every object inherits: it ends at the text for status 429.
test.each([
  { error: refusal(400, 'CHANNEL_OTP_INVALID', { attemptsLeft: 3 }), text: '验证码不正确，还可试 3 次。' },
  { error: refusal(400, 'CHANNEL_OTP_INVALID', { attemptsLeft: '3' }), text: '验证码不正确，还可试 3 次。' },
  { error: refusal(400, 'CHANNEL_OTP_INVALID', { attemptsLeft: 0 }), text: '验证码不正确，请重新输入。' },
  { error: refusal(400, 'CHANNEL_OTP_INVALID', { attemptsLeft: '3x' }), text: '验证码不正确，请重新输入。' },
  { error: refusal(400, 'CHANNEL_INVALID_INVITE_CODE'), text: '邀请码无效或已失效。' },
  { error: refusal(429, 'toString'), text: '操作过于频繁，请稍后再试。' },
  { error: refusal(500, 'OTHER'), text: '网络异常，请稍后重试。' },
  { error: new HttpError('network', ''), text: '网络异常，请稍后重试。' },
])('$error.body reads $text', ({ error, text }) => {
  expect(describeChannelError(error)).toBe(text)
})

test('a refused password may suggest a code', () => {
  expect(describePasswordRefusal(refusal(400, 'X', { attemptHint: 'use_otp' })).hint).toBe('use_otp')
  expect(describePasswordRefusal(refusal(400, 'X', { attemptHint: 'pray' })).hint).toBeNull()
  expect(describePasswordRefusal(refusal(429, 'X')).message).toBe('尝试过于频繁，请稍后再试。')
  expect(describePasswordRefusal(refusal(401, 'X')).message).toContain('请检查手机号和密码')
})

// One answer is a server failure, the other error has no status at all.
test.each([refusal(502, 'X'), new HttpError('timeout', '')])(
  'a password nobody has checked isn’t blamed',
  error => {
    expect(describePasswordRefusal(error).message).toBe('网络异常，请稍后重试。')
  },
)
