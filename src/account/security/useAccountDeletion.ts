import { useState } from 'react'
import { httpErrorBodyCode } from '@/api/failures/httpErrorBody.ts'
import { isLeftUndone } from '@/api/failures/requestFailures.ts'
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { monthDayLabel, parseTime } from '@/shared/dateTexts.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { isValidOtp } from '@/shared/signIn/otpRules.ts'
import { useRequestAccountDeletion, useRequestAccountDeletionOtp } from '@/state/hooks/accountHooks.ts'
import { logoutManually } from '@/state/logout.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import { firstBlockerOf } from './firstBlockerOf.ts'

type Step = 'idle' | 'warning' | 'code'
export type AccountDeletionSteps = ReturnType<typeof useAccountDeletion>

/** The way out of an account: a warning, a code by text message, and the sign-out once the server accepts. */
export function useAccountDeletion() {
  const [step, setStep] = useState<Step>('idle')
  const [code, setCode] = useState('')
  const { mutateAsync: requestOtp } = useRequestAccountDeletionOtp()
  const { mutateAsync: requestDeletion } = useRequestAccountDeletion()
  const { isRunning, run } = useOneAtATime()

  const sendCode = () =>
    run(async () => {
      const startedIn = currentSessionNumber()
      try {
        await requestOtp()
        // Whoever closed the warning meanwhile has thought better of it.
        setStep(current => (current === 'warning' ? 'code' : current))
      } catch {
        if (startedIn === currentSessionNumber()) notifier.toast('验证码发送失败，请稍后重试')
      }
    })

  const deleteAccount = () =>
    run(async () => {
      if (!isValidOtp(code)) return notifier.toast('请输入6位验证码')
      const startedIn = currentSessionNumber()
      try {
        const { executeAt } = await requestDeletion(code)
        if (startedIn === currentSessionNumber()) leaveAccount(executeAt)
      } catch (error) {
        if (startedIn === currentSessionNumber()) explainFailure(error)
      }
    })

  function leaveAccount(executeAt = '') {
    const date = formatDeletionDate(executeAt)
    const text = `已受理，${date && `${date}生效，`}期间重新登录即可撤销`
    notifier.toast(text, { icon: 'success', duration: 3000 })
    logoutManually()
    // The way here is no way back for the next person.
    routeNavigator.reLaunch(LOGIN_PAGE_PATH)
  }

  function explainFailure(error: unknown) {
    if (httpErrorBodyCode(error) === 'DELETION_OTP_INVALID') return notifier.toast('验证码不正确或已过期')
    setStep('idle')
    const blocker = error instanceof HttpError ? firstBlockerOf(error.body) : null
    const text = isLeftUndone(error)
      ? '注销申请未完成，请稍后重试'
      : '没收到答复，注销可能已受理，重新登录即可撤销'
    notifier.toast(blocker ?? text, { duration: 3000 })
  }

  function cancelCode() {
    // The server is deciding already: closing now would only look like a way back.
    if (isRunning) return
    setStep('idle')
    setCode('')
  }

  return {
    step,
    code,
    setCode,
    isRunning,
    openWarning: () => setStep('warning'),
    closeWarning: () => setStep('idle'),
    sendCode,
    cancelCode,
    deleteAccount,
  }
}

/** The day where the user is; empty when the server didn't name one. */
export function formatDeletionDate(executeAt: string): string {
  const time = parseTime(executeAt)
  return time ? monthDayLabel(time) : ''
}
