import { apiClient } from '@/api/apiClient.ts'
import type { AuthResponse } from '@/shared/AuthSession.ts'
import { HOME_PAGE_PATH, ONBOARDING_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { Gender } from '@/shared/Subject.ts'
import { keepForAuthor } from '@/state/keptForAuthor.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { waitForHydration } from '@/state/waitForHydration.ts'
import { rememberSignupCredits } from './signupCreditsNotice.ts'

export interface PostLoginTarget {
  path: string
  params?: { redirect: string }
}

/** Someone who has never chosen a gender is new here. */
export function postLoginTarget(gender: Gender | null | undefined, redirect: string): PostLoginTarget {
  if (gender !== null) return { path: redirect }
  if (!redirect || redirect === HOME_PAGE_PATH) return { path: ONBOARDING_PAGE_PATH }
  return { path: ONBOARDING_PAGE_PATH, params: { redirect } }
}

/**
 * The page to open now. Without an answer about the profile it is the one that the user wanted; somebody new begins the
 * onboarding with the next start.
 */
export async function routeAfterLogin(redirect: string, answer: AuthResponse): Promise<PostLoginTarget> {
  await waitForHydration(useSessionStore.persist)
  const profile = await apiClient.getProfile().catch(() => null)
  if (!profile && answer.isNewUser) await keepForAuthor('tavik.onboarding.unsaved', {})
  const target = postLoginTarget(profile?.gender, redirect)
  if (target.path === ONBOARDING_PAGE_PATH && !target.params) rememberSignupCredits(answer)
  return target
}
