/*
 * Logs in by password or code, stores the session and then sets a target, which makes
 * useReplacePage leave the login. A login from elsewhere reaches the same target through the
 * session store. The ref isOwnLogin keeps the two ways apart, as the store reports both alike.
 */
import { type Dispatch, useEffect, useRef, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { sessionFromAuthResponse } from '@/api/sessionFromAuthResponse.ts'
import { ownWayBack } from '@/navigation/ownWayBack.ts'
import { type PostLoginTarget, routeAfterLogin } from '@/navigation/routeAfterLogin.ts'
import { useReplacePage } from '@/navigation/useReplacePage.ts'
import { notifier } from '@/platform/notifier.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import type { LoginForm, LoginFormEvent } from './loginForm.ts'
import { describeChannelError, describePasswordRefusal } from './loginRefusals.ts'

/** Signs in with what the form holds and leads on to `redirect`. */
export function useLogin(redirect: string, dispatch: Dispatch<LoginFormEvent>) {
  const { isRunning: isSubmitting, run } = useOneAtATime()
  const [target, setTarget] = useState<PostLoginTarget>()
  // There is no path until a login has succeeded.
  useReplacePage(target?.path, target?.params)

  const isOwnLogin = useRef(false)
  useEffect(() => {
    // Whoever signs in on another tab needn't do so here again.
    const leave = (isSignedIn: boolean) => {
      // The own login also puts a token into the store, but its target has yet to be worked out
      // from the answer.
      if (!isSignedIn || isOwnLogin.current) return
      setTarget({ path: ownWayBack(redirect, useSessionStore.getState().humanId) })
    }
    return useSessionStore.subscribe(({ token }) => token !== null, leave)
  }, [redirect])

  const logIn = (form: LoginForm) =>
    run(async () => {
      const isPassword = form.mode === 'password'
      // Clears the refusal of the last attempt while this one runs.
      if (isPassword) dispatch({ type: 'passwordSent' })
      // Must be set before setSession, which wakes the subscription above. A ref takes effect at
      // once, where state would wait for the next drawing.
      isOwnLogin.current = true
      try {
        const answer = await (isPassword ? passwordLogin(form) : codeLogin(form))
        // Session and organisation are stored before the route is awaited, so both are in place
        // when the page changes.
        const { humanId, token, refreshToken, boundOrgId } = sessionFromAuthResponse(answer)
        const { setSession, setBoundOrg } = useSessionStore.getState()
        setSession(humanId, token, refreshToken)
        setBoundOrg(boundOrgId)
        setTarget(await routeAfterLogin(ownWayBack(redirect, humanId), answer))
      } catch (error) {
        // A refused password is told within the form, along with its hint; a refused code has only
        // the toast.
        if (isPassword) dispatch({ type: 'passwordRefused', ...describePasswordRefusal(error) })
        else notifier.toast(describeChannelError(error))
        // After a failure a login on another tab must count again. After a success the ref stays
        // set.
        isOwnLogin.current = false
      }
    })

  return { logIn, isSubmitting }
}

// The form tells of a failure itself.
const passwordLogin = ({ phone, region, password }: LoginForm) =>
  quietApiClient.passwordLogin({ phone, region: region.region, password })

/**
 * The number goes without its calling code; the region stands for it.
 */
const codeLogin = ({ phone, region, otp }: LoginForm) =>
  quietApiClient.verifyOtp({ phone, region: region.region, otp, clientPlatform: 'h5' })
