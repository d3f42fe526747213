import { recordsOf, textOf } from './looseFields.ts'
import type { Subject } from './Subject.ts'
import { isNonBlankString } from './values.ts'

/** The people close to the user; without an id nobody can open or change one. */
export const readContacts = (list: unknown) =>
  recordsOf(list)
    .filter(({ id }) => isNonBlankString(id))
    .map(person => ({ ...person, label: textOf(person.label) })) as unknown[] as Subject[]
