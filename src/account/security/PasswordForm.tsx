/*
 * The form for setting a first password or changing an existing one. It holds the typed texts and
 * hands them as one object to the shared password rules, which decide on the error message and on
 * whether it can be submitted, and then to `useSavePassword`. That hook reports the outcome and
 * leaves the page, so nothing here handles success or failure.
 */
import { type FormEvent, useState } from 'react'
import {
  canSubmitPassword,
  PASSWORD_MAX_LENGTH,
  passwordFormError,
  passwordStrength,
} from '@/shared/signIn/passwordRules.ts'
import { buttonClass } from '@/ui/classRecipes.ts'
import { FormMessages } from '../subjects/FormMessages.tsx'
import { PasswordField } from './PasswordField.tsx'
import { passwordPageTexts, STRENGTH_METER } from './passwordTexts.ts'
import { useSavePassword } from './useSavePassword.ts'

/** Older passwords may be longer than a new one can be. */
const CURRENT_PASSWORD_MAX_LENGTH = 32

/**
 * `isModify` can turn true while the form is open, since a failed save may reload the password
 * status. The field for the current password then appears above the others, and what was typed
 * stays because the state lives here.
 */
export function PasswordForm({ isModify }: { isModify: boolean }) {
  const [currentPassword, setCurrentPassword] = useState('')
  const [newPassword, setNewPassword] = useState('')
  const [confirm, setConfirm] = useState('')
  const { isSaving, save } = useSavePassword()
  // The check, the message and the save read this same object, so they can't disagree about what
  // was typed. Without `isModify` the current password stays empty and the save leaves it out of
  // the request.
  const form = { currentPassword, newPassword, confirm, isModify }
  const canSubmit = canSubmitPassword(form)

  // Tests `canSubmit` again, so the rule doesn't hang on the button alone. A second submit during
  // a save is left to `useSavePassword`, which runs one at a time.
  const handleSubmit = (event: FormEvent) => {
    event.preventDefault()
    if (canSubmit) void save(form)
  }

  // While saving, the button is disabled but keeps its normal look and changes its label. It is
  // drawn as disabled only when the input itself can't be submitted.
  return (
    <form onSubmit={handleSubmit}>
      {isModify && (
        <div className="mb-28">
          <PasswordField
            value={currentPassword}
            maxLength={CURRENT_PASSWORD_MAX_LENGTH}
            onInput={setCurrentPassword}
            placeholder="当前密码"
            autoComplete="current-password"
          />
        </div>
      )}
      <PasswordField
        value={newPassword}
        maxLength={PASSWORD_MAX_LENGTH}
        onInput={setNewPassword}
        placeholder="新密码（8-20 位）"
        autoComplete="new-password"
      />
      {/* Keeps its place while empty, so that the next field stays where it is. */}
      <div className="flex h-28 flex-col justify-center">
        {newPassword && <PasswordStrengthMeter password={newPassword} />}
      </div>
      <PasswordField
        value={confirm}
        maxLength={PASSWORD_MAX_LENGTH}
        onInput={setConfirm}
        placeholder="再输一次新密码"
        autoComplete="new-password"
      />
      <FormMessages of={[passwordFormError(form)]} />
      <button
        type="submit"
        disabled={!canSubmit || isSaving}
        className={buttonClass('primary', {
          size: 'hero',
          disabled: !canSubmit && !isSaving,
          className: 'mt-8 w-full',
        })}
      >
        {isSaving ? '保存中…' : passwordPageTexts(isModify).submit}
      </button>
    </form>
  )
}

/**
 * Fills the bars from the left up to the count for the strength. For `medium` the count is 2, so
 * bars 1 and 2 take the colour and bar 3 stays pale.
 */
function PasswordStrengthMeter({ password }: { password: string }) {
  const { label, bars, color } = STRENGTH_METER[passwordStrength(password)]
  return (
    <div className="flex items-center gap-6 px-4">
      {[1, 2, 3].map(bar => (
        <span
          key={bar}
          className={`h-4 flex-1 rounded-full transition-colors ${bar <= bars ? color : 'bg-hair'}`}
        />
      ))}
      <span className="ml-6 font-ui text-12 text-ink-faint">强度 · {label}</span>
    </div>
  )
}
