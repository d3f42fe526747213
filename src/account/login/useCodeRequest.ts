/*
 * Sends the request for a code and reports its outcome as a toast. Success also starts the
 * countdown and tells the form; a failure leaves both as they were, so that the visitor can try
 * again.
 */
import { settings } from '@config/settings.ts'
import { type Dispatch, useEffect, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { notifier } from '@/platform/notifier.ts'
import { clock } from '@/shared/clock.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import type { LoginForm, LoginFormEvent } from './loginForm.ts'
import type { LoginLink } from './loginLink.ts'
import { describeChannelError } from './loginRefusals.ts'

const DEFAULT_COOLDOWN_SECONDS = 60

/** Has a code sent to the phone, and counts down until the next may be. */
export function useCodeRequest(link: LoginLink, dispatch: Dispatch<LoginFormEvent>) {
  const { isRunning: isSending, run } = useOneAtATime()
  const [cooldownSeconds, setCooldownSeconds] = useState(0)
  const [wasSent, setWasSent] = useState(false)

  // Each second is a timer of its own: its change of state starts the next one, and at 0 none
  // follows. Returning the cancel function stops the timer when the page goes away.
  useEffect(() => {
    if (cooldownSeconds > 0) return clock.after(1000, () => setCooldownSeconds(cooldownSeconds - 1))
  }, [cooldownSeconds])

  const requestCode = ({ phone, region }: LoginForm, referralOptOut: boolean) =>
    run(async () => {
      try {
        // A share token goes alone; the invitation code, or else the default one, is sent only
        // without it.
        const { resendAfter = 0, devCode } = await quietApiClient.sendOtp({
          phone,
          region: region.region,
          ...(link.shareToken
            ? { shareToken: link.shareToken }
            : { inviteCode: link.inviteCode || settings.defaultInviteCode }),
          referralOptOut,
          clientPlatform: 'h5',
        })
        setWasSent(true)
        // A missing or zero resendAfter means the default wait: 0 gives 60 seconds, 30 stays 30.
        setCooldownSeconds(resendAfter > 0 ? resendAfter : DEFAULT_COOLDOWN_SECONDS)
        dispatch({ type: 'codeSent', devCode })
        notifier.toast('验证码已发送', { icon: 'success' })
      } catch (error) {
        notifier.toast(describeChannelError(error))
      }
    })

  return { requestCode, isSending, cooldownSeconds, wasSent }
}
