export const PASSWORD_MIN_LENGTH = 8
export const PASSWORD_MAX_LENGTH = 20

export type PasswordStrength = 'weak' | 'medium' | 'strong'

export interface PasswordForm {
  newPassword: string
  confirm: string
  currentPassword: string
  /** False while a first password is being set. */
  isModify: boolean
}

/** Signing in takes any password that is long enough: the rule below is newer than some accounts. */
export function meetsPasswordLoginLength(value: unknown): value is string {
  return typeof value === 'string' && value.length >= PASSWORD_MIN_LENGTH
}

/** What is wrong with a new password; null when nothing is. */
export function passwordRuleMessage(password: string): string | null {
  if (password.length < PASSWORD_MIN_LENGTH || password.length > PASSWORD_MAX_LENGTH)
    return '密码长度需 8–20 位'
  if (/[\s\p{White_Space}\u4e00-\u9fff]/u.test(password)) return '密码不能包含空格或中文'
  if (!/[A-Za-z]/.test(password) || !/[0-9]/.test(password)) return '密码需同时包含字母和数字'
  return null
}

export function passwordCharacterClasses(password: string): number {
  return [/[a-z]/, /[A-Z]/, /[0-9]/, /[^A-Za-z0-9]/].filter(kind => kind.test(password)).length
}

export function passwordStrength(password: string): PasswordStrength {
  const { length } = password
  const classes = passwordCharacterClasses(password)
  if (length >= 16 || (length >= 12 && classes >= 3)) return 'strong'
  if ((length >= 12 && classes >= 2) || (length >= 8 && classes >= 3)) return 'medium'
  return 'weak'
}

/** Empty before the user types, and when nothing is wrong. */
export function passwordFormError({ newPassword, confirm, currentPassword, isModify }: PasswordForm): string {
  if (!newPassword) return ''
  const ruleMessage = passwordRuleMessage(newPassword)
  if (ruleMessage) return ruleMessage
  if (isModify && currentPassword && currentPassword === newPassword) return '新密码不能与当前密码相同'
  return confirm && confirm !== newPassword ? '两次输入不一致' : ''
}

export function canSubmitPassword({
  newPassword,
  confirm,
  currentPassword,
  isModify,
}: PasswordForm): boolean {
  if (passwordRuleMessage(newPassword) || confirm !== newPassword) return false
  return !isModify || (currentPassword !== '' && currentPassword !== newPassword)
}
