/*
 * Creates the account owner and four contacts as sample subjects. Both are functions, so each call
 * hands out new objects and editing one account's people doesn't touch another's. The ids are
 * constants that stay the same across calls.
 */
import type { Subject } from '@/shared/Subject.ts'
import { daysAgo } from '../core/sampleTime.ts'

export const SELF_ID = 'subject-self'
export const MOTHER_ID = 'subject-mother'
export const FRIEND_ID = 'subject-friend'
export const PARTNER_ID = 'subject-partner'
export const CHILD_ID = 'subject-child'

export const createSelf = (): Subject => ({
  id: SELF_ID,
  kind: 'self',
  label: '林见山',
  calendar: 'solar',
  gender: 'male',
  birthYear: 1990,
  birthMonth: 7,
  birthDay: 10,
  birthHour: 12,
  birthMinute: 0,
})

/**
 * The order matters: seedReports takes mother, partner and friend by position. The records cover
 * the awkward cases too: a lunar date with a negative month, so birthMonth isn't confined to 1 to
 * 12, and an unknown birth hour, which still carries hour 12 but a null minute. The child's birth
 * year is counted back from the current year, so she stays a minor as time passes.
 */
export const createContacts = (): Subject[] => [
  {
    id: MOTHER_ID,
    kind: 'contact',
    label: '妈妈',
    relation: 'parent',
    calendar: 'lunar',
    gender: 'female',
    birthYear: 1963,
    birthMonth: -4,
    birthDay: 12,
    birthHour: 6,
    birthMinute: 20,
  },
  {
    id: PARTNER_ID,
    kind: 'contact',
    label: '沈知微',
    relation: 'lover',
    calendar: 'solar',
    gender: 'female',
    birthYear: 1992,
    birthMonth: 3,
    birthDay: 21,
    birthHour: 8,
    birthMinute: 35,
  },
  {
    id: FRIEND_ID,
    kind: 'contact',
    label: '周砚',
    relation: 'friend',
    calendar: 'solar',
    gender: 'male',
    birthYear: 1989,
    birthMonth: 11,
    birthDay: 2,
    birthHour: 12,
    birthMinute: null,
    birthHourUnknown: true,
  },
  {
    id: CHILD_ID,
    kind: 'contact',
    label: '小满',
    relation: 'child',
    calendar: 'solar',
    gender: 'female',
    birthYear: new Date().getUTCFullYear() - 6,
    birthMonth: 5,
    birthDay: 21,
    birthHour: 9,
    birthMinute: 15,
    isMinor: true,
    guardianConsentAt: daysAgo(30, 19, 40),
  },
]
