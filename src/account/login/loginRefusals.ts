/*
 * Turns a failed login request into a text for the visitor. Both describing functions first take
 * the error apart with refusalOf. For codes, the server's own error code decides and the status is
 * the fallback; for passwords, the status decides and the body adds only a hint.
 */
import { bodyCode } from '@/api/failures/httpErrorBody.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { asPlainObject, isOneOf } from '@/shared/values.ts'

const CHANNEL_ERROR_TEXTS: Readonly<Record<string, string>> = {
  CHANNEL_INVALID_PHONE: '手机号格式不对，请检查后重试。',
  CHANNEL_SMS_FAILED: '短信发送失败，请稍后重试。',
  CHANNEL_OTP_COOLDOWN: '发送太频繁，请稍候再试。',
  CHANNEL_INVALID_INVITE_CODE: '邀请码无效或已失效。',
  CHANNEL_INVALID_ORG: '邀请链接无效。',
  CHANNEL_SELF_REFERRAL: '邀请链接无效，请向邀请人重新获取。',
  CHANNEL_OTP_INVALID: '验证码不正确，请重新输入。',
  CHANNEL_OTP_EXPIRED: '验证码已过期，请重新获取。',
  CHANNEL_OTP_NOT_FOUND: '验证码已失效，请重新获取。',
  CHANNEL_OTP_LOCKED: '错误次数过多，请重新获取验证码。',
  CHANNEL_OTP_RATE_LIMITED: '操作过于频繁，请稍后再试。',
}

const NO_ANSWER_TEXT = '网络异常，请稍后重试。'

const LOGIN_ATTEMPT_HINTS = ['use_otp', 'retry'] as const
export type LoginAttemptHint = (typeof LOGIN_ATTEMPT_HINTS)[number]

/** Why a code wasn't sent, or wasn't accepted. */
export function describeChannelError(error: unknown): string {
  const { status, body, vars } = refusalOf(error)
  const code = bodyCode(body) ?? ''
  // Both 3 and "3" give 3. A missing count or "3x" gives 0, so the table's text without a number
  // is used.
  const attemptsLeft = /^\d+$/.test(String(vars.attemptsLeft)) ? Number(vars.attemptsLeft) : 0
  if (code === 'CHANNEL_OTP_INVALID' && attemptsLeft > 0) return `验证码不正确，还可试 ${attemptsLeft} 次。`
  if (Object.hasOwn(CHANNEL_ERROR_TEXTS, code)) return CHANNEL_ERROR_TEXTS[code] ?? ''
  return status === 429 ? '操作过于频繁，请稍后再试。' : NO_ANSWER_TEXT
}

/** Only a refusal blames what was typed: without an answer nobody has looked at the password. */
export function describePasswordRefusal(error: unknown) {
  const { status, vars } = refusalOf(error)
  // Without a status there was no answer, and from 500 on the server itself failed.
  const isRefused = status !== undefined && status < 500
  return {
    message:
      status === 429
        ? '尝试过于频繁，请稍后再试。'
        : isRefused
          ? '登录失败，请检查手机号和密码，或使用验证码登录 / 注册。'
          : NO_ANSWER_TEXT,
    hint: isOneOf(LOGIN_ATTEMPT_HINTS, vars.attemptHint) ? vars.attemptHint : null,
  }
}

function refusalOf(error: unknown) {
  // Any other thrown value yields neither status nor body, and vars is then an empty object, so
  // callers read its fields unchecked.
  const { status, body } = error instanceof HttpError ? error : {}
  return { status, body, vars: asPlainObject(asPlainObject(body)?.vars) ?? {} }
}
