import { optionalText, textOf } from './looseFields.ts'
import { readContacts } from './readContacts.ts'
import type { Gender, Subject } from './Subject.ts'
import { asPlainObject, isPlainObject } from './values.ts'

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

/** Many pages read every part without asking: what the server left out is empty. */
export function readProfileOverview(body: unknown): ProfileOverview {
  if (!isPlainObject(body)) throw new TypeError('The profile is no object')
  const identity = asPlainObject(body.identity)
  return {
    ...(body as unknown as ProfileOverview),
    identity: {
      displayName: textOf(identity?.displayName),
      avatarUrl: optionalText(identity?.avatarUrl),
      avatarRef: optionalText(identity?.avatarRef),
    },
    self: asPlainObject(body.self) as Subject | null,
    contacts: readContacts(body.contacts),
  }
}
