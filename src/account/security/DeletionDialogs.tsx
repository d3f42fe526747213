/*
 * Draws the two dialogs that lead to closing an account: a warning, then a field for the code sent
 * by text message. It keeps no state of its own: `step` picks the visible dialog, and each button
 * calls back into the `deletion` object that the page passes in. Confirming the warning requests
 * the code, and confirming the code requests the deletion.
 */
import type { FormEvent } from 'react'
import { sanitizeOtp } from '@/shared/signIn/otpRules.ts'
import { inputClass } from '@/ui/classRecipes.ts'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { AccountDeletionSteps } from './useAccountDeletion.ts'

export function DeletionDialogs({ deletion }: { deletion: AccountDeletionSteps }) {
  const { step, code, setCode, isRunning, sendCode, deleteAccount } = deletion

  // Pressing Enter in the field takes the same path as the confirm button. Without
  // `preventDefault` the browser would submit the form itself and reload the page.
  const handleSubmit = (event: FormEvent) => {
    event.preventDefault()
    void deleteAccount()
  }

  // `step` holds one value, so the dialogs are never visible together. They close differently: the
  // warning may be closed while the code is being requested, whereas `cancelCode` does nothing
  // during a running request. The field only tidies what is typed; whether the code is complete is
  // checked in `deleteAccount`.
  return (
    <>
      <ConfirmDialog
        visible={step === 'warning'}
        title="注销账号"
        message="注销后，账号无法找回，其中的报告、记录与积分将一并失效。"
        cancelLabel="再想想"
        confirmLabel="确认注销"
        tone="danger"
        confirmDisabled={isRunning}
        onConfirm={sendCode}
        onClose={deletion.closeWarning}
      />
      <ConfirmDialog
        visible={step === 'code'}
        title="输入验证码"
        message="已向您的手机发送验证码，输入以确认注销"
        cancelLabel="取消"
        confirmLabel="确认"
        tone="danger"
        confirmDisabled={isRunning}
        onConfirm={deleteAccount}
        onClose={deletion.cancelCode}
      >
        <form onSubmit={handleSubmit}>
          <input
            {...testIdProps('security.deletion-code')}
            className={inputClass({ className: 'text-center indent-[0.3em] tracking-[0.3em]' })}
            type="text"
            inputMode="numeric"
            autoComplete="one-time-code"
            aria-label="验证码"
            placeholder="验证码"
            // biome-ignore lint/a11y/noAutofocus: the dialog asks for nothing else
            autoFocus
            value={code}
            onChange={event => setCode(sanitizeOtp(event.target.value))}
          />
        </form>
      </ConfirmDialog>
    </>
  )
}
