import { assetUrl, ONBOARDING_IMAGE_BASE } from '@/platform/assetUrl.ts'

/** The mountains that stand faintly behind a whole page. */
export const splashMountainsImage = () => assetUrl(ONBOARDING_IMAGE_BASE, 'splash-mountains.png')
