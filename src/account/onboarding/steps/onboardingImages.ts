/*
 * Builds the addresses of the onboarding illustrations under one base, singly and as one list for
 * loading them ahead.
 */
import { assetUrl, ONBOARDING_IMAGE_BASE } from '@/platform/assetUrl.ts'

export type IntroIndex = 1 | 2 | 3

export const onboardingIllustration = (index: IntroIndex) =>
  assetUrl(ONBOARDING_IMAGE_BASE, `onboard-step${index}-illust.png`)

export const onboardingStep4Illustration = () => assetUrl(ONBOARDING_IMAGE_BASE, 'onboard-step4-illust.png')

/**
 * In step order, and built once when the module loads.
 */
export const ONBOARDING_ILLUSTRATIONS = [
  ...([1, 2, 3] as const).map(onboardingIllustration),
  onboardingStep4Illustration(),
]
