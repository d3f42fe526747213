/*
 * Leads a new user through the onboarding, one step at a time, and ends in the saving. The place
 * reached is read first, then kept after each change, so that an interrupted onboarding can go on.
 * Step and form live in OnboardingSteps; the step components get values and callbacks and hold no
 * part of the answers here. A user who already has a profile is led to the exit path instead.
 */
import { useEffect, useState } from 'react'
import { safeRedirectPath } from '@/navigation/safeRedirectPath.ts'
import { useReplacePage } from '@/navigation/useReplacePage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { ONBOARDING_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import { OnboardingSaving } from './OnboardingSaving.tsx'
import { ANONYMOUS_NAME, hasOnboardingProfile, isMinorBirth, type OnboardingForm } from './onboardingForm.ts'
import { nextOnboardingStep, onboardingStepNumber, previousOnboardingStep } from './onboardingSteps.ts'
import type { ChangeBirth } from './steps/BirthWheels.tsx'
import { OnboardingBirthDateStep } from './steps/OnboardingBirthDateStep.tsx'
import { OnboardingBirthTimeStep } from './steps/OnboardingBirthTimeStep.tsx'
import { OnboardingGenderStep } from './steps/OnboardingGenderStep.tsx'
import { OnboardingIntroStep } from './steps/OnboardingIntroStep.tsx'
import { OnboardingNameStep } from './steps/OnboardingNameStep.tsx'
import { OnboardingSplash } from './steps/OnboardingSplash.tsx'
import { TrainingConsentDialog } from './TrainingConsentDialog.tsx'
import {
  forgetUnsavedOnboarding,
  keepOnboardingPlace,
  type OnboardingPlace,
  readOnboardingPlace,
} from './unsavedOnboarding.ts'
import { useConsentQuestion } from './useConsentQuestion.ts'
import './onboarding.css'

export function OnboardingPage() {
  const exitPath = safeRedirectPath(usePageQuery().redirect)
  // Undefined until the kept place has been read; nothing is drawn before that, as the steps take
  // it over only once, when they mount.
  const [start, setStart] = useState<OnboardingPlace>()
  useEffect(() => void readOnboardingPlace().then(setStart), [])
  // An onboarding that had reached the saving resumes there, without passing through the steps
  // again.
  if (start?.step === 'generating') return <OnboardingSaving form={start.form} exitPath={exitPath} />
  return start && <OnboardingSteps start={start} exitPath={exitPath} />
}

function OnboardingSteps({ start, exitPath }: { start: OnboardingPlace; exitPath: string }) {
  const { data: profile } = useProfileMe()
  const consent = useConsentQuestion()
  // Only a starting value: from here on the step moves by setStep alone.
  const [step, setStep] = useState(start.step)
  const [form, setForm] = useState(start.form)

  // Saving makes this the profile of an onboarded user, while the page still has to wait for the other saves.
  const isKnownUser = step !== 'generating' && hasOnboardingProfile(profile)
  // Null keeps the page where it is.
  useReplacePage(isKnownUser ? exitPath : null)
  // Runs after each change of step or form. For a known user the kept answers are dropped, so they
  // can't come up again. While saving, nothing is written here, so the place last kept remains.
  useEffect(() => {
    if (isKnownUser) void forgetUnsavedOnboarding()
    // The phone may end the app behind another one: the next start goes on here.
    else if (step !== 'generating') void keepOnboardingPlace({ step, form })
  }, [isKnownUser, step, form])
  // Has to come after the hooks above, which must run in the same order at every drawing.
  if (isKnownUser) return null

  // Builds on the latest form rather than the drawn one, so that changes made in quick succession
  // add up.
  const change = (part: Partial<OnboardingForm>) => setForm(before => ({ ...before, ...part }))
  // Takes a function instead of a value for the same reason: turning two wheels at once must not
  // lose either change.
  const changeBirth: ChangeBirth = changed => setForm(before => ({ ...before, birth: changed(before.birth) }))

  const frame = {
    step: onboardingStepNumber(step),
    onNext: () => setStep(nextOnboardingStep(step)),
    // Where there is no step before this one, the page stays.
    onBack: () => setStep(previousOnboardingStep(step) ?? step),
  }

  // Name and step change together, so the saving is drawn with the final name. It gets the name as
  // an argument because the anonymous one never passes through the input.
  function handleName(displayName: string) {
    // The name in the profile is noted before saving can overwrite it.
    change({ displayName, formerName: profile?.identity.displayName })
    setStep('generating')
  }

  switch (step) {
    case 'splash':
      return <OnboardingSplash onStart={frame.onNext} />
    case 'intro1':
      // The three intros are the same component in the same place: without the key React would
      // carry the state of one over to the next.
      return <OnboardingIntroStep key={step} {...frame} index={1} />
    case 'intro2':
      return <OnboardingIntroStep key={step} {...frame} index={2} />
    case 'intro3':
      return <OnboardingIntroStep key={step} {...frame} index={3} />
    case 'gender':
      // A pick only changes the form; moving on is left to the frame's onNext.
      return <OnboardingGenderStep {...frame} value={form.gender} onPick={gender => change({ gender })} />
    case 'birthDate':
      return (
        <OnboardingBirthDateStep
          {...frame}
          value={form.birth}
          minorBlocked={isMinorBirth(form.birth)}
          onChange={changeBirth}
        />
      )
    case 'birthTime':
      // Edits the same birth value as the date step, so going back shows both parts as they were
      // left.
      return <OnboardingBirthTimeStep {...frame} value={form.birth} onChange={changeBirth} />
    case 'name':
      // The name is the last input before the saving, so it stays blocked until the consent is
      // answered, and the dialogs appear only here. The onNext given here must follow the spread
      // frame, to replace its plain step forward.
      return (
        <>
          <OnboardingNameStep
            {...frame}
            value={form.displayName}
            blocked={consent.question !== 'answered'}
            onChange={displayName => change({ displayName })}
            onNext={() => handleName(form.displayName)}
            onAnonymous={() => handleName(ANONYMOUS_NAME)}
          />
          <ConsentDialogs {...consent} />
        </>
      )
    // Both steps draw the same component, so moving between them wouldn't mount it anew and start
    // the saving over.
    case 'generating':
    case 'done':
      return <OnboardingSaving form={form} exitPath={exitPath} />
  }
}

/**
 * Question picks the dialog, and the remaining fields serve whichever is visible. While a reload
 * runs, the button's label is all that changes here.
 */
const ConsentDialogs = ({ question, ...consent }: ReturnType<typeof useConsentQuestion>) => (
  <>
    <TrainingConsentDialog
      visible={question === 'open'}
      pending={consent.isSaving}
      onSettle={consent.settle}
    />
    <ConfirmDialog
      visible={question === 'failed'}
      title="授权状态加载失败"
      message="可重试，或继续使用并保持未授权状态。"
      cancelLabel="继续使用"
      confirmLabel={consent.isReloading ? '重试中' : '重试'}
      onConfirm={consent.reload}
      onClose={consent.dismissFailure}
    />
  </>
)

export default wrapPage(withLoginRequired(OnboardingPage, ONBOARDING_PAGE_PATH))
