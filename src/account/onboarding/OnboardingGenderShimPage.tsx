/*
 * Sends the visitor on without showing anything but an empty background. With an onboarding
 * profile they go to the redirect's target, otherwise to the onboarding, which receives the target
 * to continue there afterwards.
 */
import { useEffect } from 'react'
import { replaceRoute } from '@/navigation/replaceRoute.ts'
import { safeRedirectPath } from '@/navigation/safeRedirectPath.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { ONBOARDING_GENDER_PAGE_PATH, ONBOARDING_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { hasOnboardingProfile } from './onboardingForm.ts'

/** Old links lead here. The gender is asked in the onboarding now. */
export function OnboardingGenderShimPage() {
  const { redirect } = usePageQuery()
  const target = safeRedirectPath(redirect)
  // Looks at the raw parameter: without one, the onboarding gets no redirect at all rather than
  // the path made up for it.
  const hasRedirect = Boolean(redirect)
  const isOnboarded = hasOnboardingProfile(useProfileMe().data)

  // The dependencies are plain strings and booleans, so a new drawing with equal values doesn't
  // navigate again.
  useEffect(() => {
    if (isOnboarded) replaceRoute(target)
    else replaceRoute(ONBOARDING_PAGE_PATH, hasRedirect ? { redirect: target } : undefined)
  }, [isOnboarded, target, hasRedirect])

  return <div className="min-h-dvh-safe bg-surface-app" {...testIdProps('onboarding-gender.shim')} />
}

export default wrapPage(withLoginRequired(OnboardingGenderShimPage, ONBOARDING_GENDER_PAGE_PATH))
