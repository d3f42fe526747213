import type { Gender, Subject } from './Subject.ts'

export interface ProfileIdentity {
  displayName: string
  avatarUrl?: string
  avatarRef?: string
}

/** Everything the signed-in user has said about themself and the people close to them. */
export interface ProfileOverview {
  identity: ProfileIdentity
  /** Null until the user has chosen; then the onboarding comes first. */
  gender: Gender | null
  self: Subject | null
  contacts: Subject[]
  /** Null until the guided first chat is over. */
  onboardingGuideCompletedAt: string | null
}
