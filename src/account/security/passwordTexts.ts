/*
 * Holds the wording around the login password: the page texts for both modes, the look of the
 * strength meter, and the message for a failed save.
 */
import { httpErrorBodyCode } from '@/api/failures/httpErrorBody.ts'
import { isUnanswered } from '@/api/failures/requestFailures.ts'
import type { PasswordStrength } from '@/shared/signIn/passwordRules.ts'

interface PasswordPageTexts {
  title: string
  /** Follows "这是登录密码。". */
  hint: string
  submit: string
  saved: string
}

const SET_TEXTS: PasswordPageTexts = {
  title: '设置登录密码',
  hint: '设置后，在收不到短信验证码时，便可凭手机号 + 密码登录。注册仍走验证码，密码不能用于注册。',
  submit: '设 置',
  saved: '密码已设置',
}

const MODIFY_TEXTS: PasswordPageTexts = {
  title: '修改登录密码',
  hint: '改完即时生效，下次用新密码登录。',
  submit: '确 认 修 改',
  saved: '密码已修改',
}

export const passwordPageTexts = (isModify: boolean) => (isModify ? MODIFY_TEXTS : SET_TEXTS)

/**
 * Typed as a full record, so a strength added to `PasswordStrength` won't compile until it has a
 * label, a count and a colour here. `bars` must stay between 1 and 3, the number of bars drawn.
 */
export const STRENGTH_METER: Readonly<
  Record<PasswordStrength, { label: string; bars: number; color: string }>
> = {
  weak: { label: '弱', bars: 1, color: 'bg-ink-ghost' },
  medium: { label: '中', bars: 2, color: 'bg-ink-faint' },
  strong: { label: '强', bars: 3, color: 'bg-ink-soft' },
}

/**
 * Keyed by the code in the body of the server's answer.
 */
const SAVE_ERRORS = new Map([
  ['IDENTITY_PASSWORD_CURRENT_INVALID', '当前密码不正确，请重新输入'],
  ['IDENTITY_PASSWORD_SAME_AS_CURRENT', '新密码不能与当前密码相同'],
  ['CHANNEL_WEAK_PASSWORD', '密码长度需 8–20 位'],
  ['IDENTITY_PASSWORD_USER_NOT_FOUND', '当前账号暂不支持设置密码'],
])

/**
 * A missing answer is tested first, because the password may have been saved all the same and a
 * plain failure would be misleading. An error with no code, or one not in the map, gets the
 * general text.
 */
export const passwordSaveErrorText = (error: unknown) =>
  isUnanswered(error)
    ? '没收到答复，新密码可能已生效'
    : (SAVE_ERRORS.get(httpErrorBodyCode(error) ?? '') ?? '设置失败，请稍后重试')
