/** In their order. Those between the splash and the generating screen are numbered. */
export const ONBOARDING_STEPS = [
  'splash',
  'intro1',
  'intro2',
  'intro3',
  'gender',
  'birthDate',
  'birthTime',
  'name',
  'generating',
  'done',
] as const
export type OnboardingStep = (typeof ONBOARDING_STEPS)[number]

export const ONBOARDING_STEP_COUNT = 7

export function onboardingStepNumber(step: OnboardingStep): number | null {
  const position = ONBOARDING_STEPS.indexOf(step)
  return position >= 1 && position <= ONBOARDING_STEP_COUNT ? position : null
}

export function nextOnboardingStep(step: OnboardingStep): OnboardingStep {
  return ONBOARDING_STEPS[ONBOARDING_STEPS.indexOf(step) + 1] ?? step
}

/** Null where there is no way back. */
export function previousOnboardingStep(step: OnboardingStep): OnboardingStep | null {
  const number = onboardingStepNumber(step)
  return number === null ? null : (ONBOARDING_STEPS[number - 1] ?? null)
}
