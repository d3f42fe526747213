/*
 * Falls back to a default picture by gender when the URL is missing or blank; an unknown gender
 * gives undefined.
 */
import { defaultFemaleAvatarUrl, defaultMaleAvatarUrl } from './tokens/defaultAvatars.ts'

export function defaultAvatarFor(gender?: string | null): string | undefined {
  if (gender === 'male') return defaultMaleAvatarUrl
  if (gender === 'female') return defaultFemaleAvatarUrl
  return undefined
}

export const resolveAvatarUrl = (url?: string | null, gender?: string | null) =>
  url?.trim() ? url : defaultAvatarFor(gender)
