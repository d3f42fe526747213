/*
 * Defines the onboarding form and its starting values, with the checks and conversions run on it.
 * Both the age check and the request body take the birth through birthParts, so they see the same
 * field names and values.
 */
import { hasBirth } from '@/shared/birth/BirthValue.ts'
import { isUnder14 } from '@/shared/birth/birthDate.ts'
import { clock } from '@/shared/clock.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Gender, SubjectBody } from '@/shared/Subject.ts'
import type { OnboardingBirth } from './onboardingBirth.ts'

export interface OnboardingForm {
  gender: Gender | null
  birth: OnboardingBirth
  displayName: string
  /** What the server called the user then. Unknown where it didn't say, or an earlier version kept the form. */
  formerName?: string
}

export const INITIAL_ONBOARDING_FORM: OnboardingForm = {
  gender: null,
  birth: { year: 2000, month: 8, day: 17, hour: 8, minute: 30 },
  displayName: '',
}

export const ANONYMOUS_NAME = '无名'

export const hasName = (text: string) => text.trim() !== ''
/**
 * A name of spaces only trims to an empty string, which || replaces; any other name comes back
 * trimmed.
 */
export const displayNameOrAnonymous = (text: string) => text.trim() || ANONYMOUS_NAME

export const isMinorBirth = (birth: OnboardingBirth, nowMs = clock.now()) =>
  isUnder14(birthParts(birth), nowMs)

export function buildSelfBirthBody(gender: Gender, birth: OnboardingBirth): SubjectBody {
  // The calendar can be fixed because OnboardingBirth holds solar dates only.
  return { ...birthParts(birth), calendar: 'solar', gender }
}

function birthParts({ year, month, day, hour, minute }: OnboardingBirth) {
  return { birthYear: year, birthMonth: month, birthDay: day, birthHour: hour, birthMinute: minute }
}

/** This user has been here before. */
export function hasOnboardingProfile(profile: ProfileOverview | undefined): boolean {
  // One of the two is enough: a gender without a birth counts, and so does a birth without a
  // gender.
  return profile !== undefined && (profile.gender !== null || hasBirth(profile.self))
}
