/*
 * Shows the generating screen while the hook saves the form, then moves on to the exit path. If
 * the save fails, a dialog over the same screen offers retry or leave.
 */
import { useReplacePage } from '@/navigation/useReplacePage.ts'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import type { OnboardingForm } from './onboardingForm.ts'
import { OnboardingGeneratingScreen } from './steps/OnboardingGeneratingScreen.tsx'
import { useFinishOnboarding } from './useFinishOnboarding.ts'

interface OnboardingSavingProps {
  form: OnboardingForm
  exitPath: string
}

/** The last screen: it saves the form and leads on. */
export function OnboardingSaving({ form, exitPath }: OnboardingSavingProps) {
  const { progress, retry, leave } = useFinishOnboarding(form)
  // Gets the path only once progress is 'finished', and null in every other state, failure
  // included.
  useReplacePage(progress === 'finished' ? exitPath : null)
  return (
    <>
      <OnboardingGeneratingScreen />
      <ConfirmDialog
        visible={progress === 'failed'}
        title="资料还没有保存"
        message="可重试，或继续使用，下次打开时会再保存。"
        cancelLabel="继续使用"
        confirmLabel="重试"
        onConfirm={retry}
        onClose={leave}
      />
    </>
  )
}
