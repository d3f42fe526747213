/*
 * A button that signs the user out after asking once more. Pressing it only opens the dialog; the
 * session ends when the dialog is confirmed, and the app then starts over at the login page.
 */
import { useState } from 'react'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { logoutManually } from '@/state/logout.ts'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

const FAREWELL = '去吧，缘来缘往，不必挂怀。这个手机号便是记号，他日再以此号相寻，你我前尘旧事，分毫不失。'

export function LogoutButton() {
  const [isAsking, setAsking] = useState(false)

  // Nothing here waits for an answer: the dialog closes, the session ends, and only then does the
  // login page open, so that it opens for somebody already signed out.
  const logout = () => {
    setAsking(false)
    logoutManually()
    // The way here is no way back for the next person.
    routeNavigator.reLaunch(LOGIN_PAGE_PATH)
  }

  return (
    <div className="mx-16 mt-auto pt-32">
      <button
        type="button"
        className="tv-button tv-button-danger min-h-52 w-full rounded-18 pl-4 font-body text-16 tracking-[0.25em]"
        onClick={() => setAsking(true)}
        {...testIdProps('settings.logout')}
      >
        退出登录
      </button>
      <ConfirmDialog
        visible={isAsking}
        title="这就走了？"
        message={FAREWELL}
        cancelLabel="再想想"
        confirmLabel="退出"
        tone="danger"
        onConfirm={logout}
        onClose={() => setAsking(false)}
      />
    </div>
  )
}
