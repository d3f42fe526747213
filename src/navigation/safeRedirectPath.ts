import { decodePagePath } from '@/shared/decodeLeniently.ts'
import {
  HOME_PAGE_PATH,
  LOGIN_PAGE_PATH,
  ONBOARDING_GENDER_PAGE_PATH,
  ONBOARDING_PAGE_PATH,
} from '@/shared/pagePaths.ts'

/** Pages that lead on by themselves: coming back to one would be a circle. */
const PASSAGES = [LOGIN_PAGE_PATH, ONBOARDING_GENDER_PAGE_PATH, ONBOARDING_PAGE_PATH].map(folderOf)

/** Where a link may lead after the login: a page of this app, else home. */
export function safeRedirectPath(value: unknown): string {
  const path = decodePagePath(typeof value === 'string' ? value : '')
  const isPassage = PASSAGES.some(folder => path.startsWith(folder))
  return path.startsWith('/pages/') && !isPassage ? path : HOME_PAGE_PATH
}

function folderOf(pagePath: string): string {
  return pagePath.replace(/[^/]*$/, '')
}
