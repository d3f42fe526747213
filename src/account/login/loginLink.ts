import { decodeLeniently, decodePagePath } from '@/shared/decodeLeniently.ts'
import { HOME_PAGE_PATH } from '@/shared/pagePaths.ts'

/** What the link that led to the login says. Texts are empty where it says nothing. */
export interface LoginLink {
  inviteCode: string
  shareToken: string
  /** The visitor has declined the invitation before. */
  referralOptOut: boolean
  /** The page to open after the login. */
  redirect: string
}

export function readLoginLink(query: Readonly<Record<string, string>>): LoginLink {
  const parameter = (name: string) => query[name]?.trim() ?? ''
  return {
    inviteCode: parameter('inviteCode') || decodeLeniently(parameter('scene')),
    shareToken: parameter('shareToken'),
    referralOptOut: ['true', '1'].includes(parameter('referralOptOut').toLowerCase()),
    redirect: redirectTarget(parameter('redirect')),
  }
}

/** Unlike other links this one may lead to the onboarding, which looks at the rest of the way itself. */
function redirectTarget(text: string): string {
  const path = decodePagePath(text)
  return path.startsWith('/pages/') && !path.startsWith('/pages/login/') ? path : HOME_PAGE_PATH
}
