import { isGender } from '@/shared/Subject.ts'
import { asPlainObject } from '@/shared/values.ts'
import { forgetKept, keepForAuthor, readKept } from '@/state/keptForAuthor.ts'
import { INITIAL_ONBOARDING_FORM, type OnboardingForm } from './onboardingForm.ts'

const KEY = 'tavik.onboarding.unsaved'

export const keepUnsavedOnboarding = (form: OnboardingForm) => keepForAuthor(KEY, form)
export const forgetUnsavedOnboarding = () => forgetKept(KEY)

/** What this user told at the end of the onboarding, while the server may not have it. */
export async function readUnsavedOnboarding(): Promise<OnboardingForm | null> {
  const form = asPlainObject(await readKept(KEY))
  const birth = asPlainObject(form?.birth)
  const isWhole =
    typeof form?.displayName === 'string' &&
    isGender(form.gender) &&
    Object.keys(INITIAL_ONBOARDING_FORM.birth).every(part => typeof birth?.[part] === 'number')
  return isWhole ? (form as unknown as OnboardingForm) : null
}
