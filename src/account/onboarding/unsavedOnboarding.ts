import { isGender } from '@/shared/Subject.ts'
import { asPlainObject, isOneOf } from '@/shared/values.ts'
import { forgetKept, keepForAuthor, readKept } from '@/state/keptForAuthor.ts'
import { INITIAL_ONBOARDING_FORM, type OnboardingForm } from './onboardingForm.ts'
import { ONBOARDING_STEPS, type OnboardingStep } from './onboardingSteps.ts'

const KEY = 'tavik.onboarding.unsaved'

/** Where somebody is in the onboarding, and what they have told. */
export interface OnboardingPlace {
  step: OnboardingStep
  form: OnboardingForm
}

/** A form without its step is complete and goes to the server: that is how earlier versions read and wrote it, too. */
export const keepUnsavedOnboarding = (form: OnboardingForm) => keepForAuthor(KEY, form)
export const keepOnboardingPlace = (place: OnboardingPlace) => keepForAuthor(KEY, place)
export const forgetUnsavedOnboarding = () => forgetKept(KEY)

/** Where this user goes on: at the beginning, unless they have been here before. */
export async function readOnboardingPlace(): Promise<OnboardingPlace> {
  const kept = asPlainObject(await readKept(KEY))
  if (isForm(kept) && kept.gender) return { step: 'generating', form: kept }
  if (isOneOf(ONBOARDING_STEPS, kept?.step) && isForm(kept?.form)) return { step: kept.step, form: kept.form }
  return { step: 'splash', form: INITIAL_ONBOARDING_FORM }
}

function isForm(value: unknown): value is OnboardingForm {
  const form = asPlainObject(value)
  const birth = asPlainObject(form?.birth)
  return (
    typeof form?.displayName === 'string' &&
    (form.gender === null || isGender(form.gender)) &&
    Object.keys(INITIAL_ONBOARDING_FORM.birth).every(part => typeof birth?.[part] === 'number')
  )
}
