/*
 * Shows the password field together with what a refused login has to say. Text, error and hint
 * come from the form; typing and the way back to codes go out through callbacks.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { LoginInput, LoginRow } from './LoginRow.tsx'
import type { LoginForm } from './loginForm.ts'

interface PasswordRowProps {
  form: LoginForm
  onPassword: (text: string) => void
  onUseCode: () => void
}

/**
 * The outer box is hidden in code mode, not removed, and takes the messages along with the field.
 * Error and hint are tested separately, since typing clears the error while the hint stays.
 */
export const PasswordRow = ({ form, onPassword, onUseCode }: PasswordRowProps) => (
  <div hidden={form.mode !== 'password'}>
    <LoginRow testId="login.row-password">
      <LoginInput
        type="password"
        autoComplete="current-password"
        placeholder="请输入登录密码"
        value={form.password}
        onText={onPassword}
      />
    </LoginRow>
    {form.passwordError && (
      <p
        {...testIdProps('login.pwd-error')}
        role="alert"
        className="mt-8 px-4 break-keep font-ui text-balance text-12 text-danger leading-[1.6]"
      >
        {form.passwordError}
      </p>
    )}
    {form.attemptHint === 'use_otp' && (
      <p {...testIdProps('login.otp-hint')} className="mt-4 px-4 font-ui text-12 text-ink-soft">
        多次不成？
        <button type="button" className="py-4 text-cinnabar-d" onClick={onUseCode}>
          用验证码登录
        </button>
      </p>
    )}
  </div>
)
