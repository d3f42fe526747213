export type Gender = 'male' | 'female'
export const isGender = (value: unknown): value is Gender => value === 'male' || value === 'female'

export type Calendar = 'solar' | 'lunar'

export const RELATION_KINDS = [
  'lover',
  'friend',
  'kin',
  'colleague',
  'client',
  'spouse',
  'parent',
  'child',
  'teacher',
  'apprentice',
  'other',
] as const
export type RelationKind = (typeof RELATION_KINDS)[number]

/** A person the user asks about: themself or someone close. */
export interface Subject {
  id: string
  kind: 'self' | 'contact'
  label: string
  calendar: Calendar
  gender: Gender
  relation?: RelationKind
  birthYear: number
  /** Negative for a lunar leap month. */
  birthMonth: number
  birthDay: number
  birthHour: number
  birthMinute: number | null
  /** Without a known hour `birthHour` means nothing. */
  birthHourUnknown?: boolean
  /** Null or missing: no guardian has agreed. */
  guardianConsentAt?: string | null
  isMinor?: boolean
  reportCount?: number
}

/** What saving a person sends. */
export interface SubjectBody {
  /** Without one the stored label stays. */
  label?: string
  birthYear: number
  birthMonth: number
  birthDay: number
  birthHour: number
  birthMinute: number | null
  calendar: Calendar
  gender: Gender
  relation?: RelationKind
  guardianConsent?: true
}
