import { createHash } from 'node:crypto'
import type { Gender, Subject } from '@/shared/Subject.ts'
import { createContacts, createSelf } from '../samples/people.ts'
import type { Switches } from './Switches.ts'
import { daysAgo } from './sampleTime.ts'

/** furnished: everything worth looking at; new: before the onboarding; plain: past the guide, owning nothing. */
export type SeedName = 'furnished' | 'new' | 'plain'

export const isSeedName = (value: unknown): value is SeedName =>
  value === 'furnished' || value === 'new' || value === 'plain'

export interface Account {
  phone: string
  userId: string
  seed: SeedName
  switches: Switches
  /** True until the first sign-in is over. */
  isNewUser: boolean
  password: string | null
  inviteCode: string | null
  deletion: { executeAt: string } | null
  displayName: string
  avatar: { ref: string; url: string } | null
  gender: Gender | null
  guideCompletedAt: string | null
  trainingConsent: { granted: boolean; updatedAt: string | null }
  self: Subject | null
  contacts: Subject[]
}

export function seedOfPhone(phone: string): SeedName {
  if (phone === '13800000001') return 'furnished'
  return phone === '13800000003' ? 'plain' : 'new'
}

export function createAccount(phone: string, seed: SeedName, switches: Switches): Account {
  const isNew = seed === 'new'
  const key = createHash('sha256').update(phone).digest('hex').slice(0, 10)
  return {
    phone,
    userId: `user-${key}`,
    seed,
    switches,
    isNewUser: isNew,
    password: isNew ? null : 'tavik1234',
    inviteCode: seed === 'furnished' ? 'QIYAN8' : null,
    deletion: null,
    displayName: seed === 'furnished' ? '林见山' : `明途${phone.slice(-4)}`,
    avatar: null,
    gender: isNew ? null : 'male',
    guideCompletedAt: isNew ? null : daysAgo(60, 20, 5),
    trainingConsent: isNew
      ? { granted: false, updatedAt: null }
      : { granted: true, updatedAt: daysAgo(60, 20, 1) },
    self: isNew ? null : createSelf(),
    contacts: seed === 'furnished' ? createContacts() : [],
  }
}
