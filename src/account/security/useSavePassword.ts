import { useQueryClient } from '@tanstack/react-query'
import { quietApiClient } from '@/api/apiClient.ts'
import { isRefusal } from '@/api/failures/requestFailures.ts'
import { useLeavePage } from '@/navigation/useLeavePage.ts'
import { notifier } from '@/platform/notifier.ts'
import type { PasswordForm } from '@/shared/signIn/passwordRules.ts'
import { refreshPasswordStatus, setPasswordStatusCache } from '@/state/hooks/accountHooks.ts'
import { useSave } from '@/state/hooks/useSave.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import { passwordPageTexts, passwordSaveErrorText } from './passwordTexts.ts'

/** Saves the password, tells how it went and closes the page. */
export function useSavePassword() {
  const cache = useQueryClient()
  const { mutateAsync } = useSave(quietApiClient.setPassword, () => void setPasswordStatusCache(cache, true))
  const { isRunning, run } = useOneAtATime()
  const leavePage = useLeavePage()

  const save = ({ newPassword, currentPassword, isModify }: PasswordForm) =>
    run(async () => {
      const startedIn = currentSessionNumber()
      try {
        await mutateAsync({ newPassword, ...(isModify && { currentPassword }) })
      } catch (error) {
        // A session that ended has said so itself.
        if (startedIn !== currentSessionNumber()) return
        notifier.toast(passwordSaveErrorText(error), { icon: 'error' })
        // Where a first password has been set, the form has to ask for it.
        if (!isRefusal(error)) void refreshPasswordStatus(cache)
        return
      }
      notifier.toast(passwordPageTexts(isModify).saved, { icon: 'success' })
      leavePage()
    })

  return { isSaving: isRunning, save }
}
