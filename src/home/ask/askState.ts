import type { LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import type { Subject } from '@/shared/Subject.ts'
import { askSkill } from './askSkills.ts'

/** People are kept by their ids: while another page lies above, the list of them can change. */
export interface AskState {
  /** The place of the chosen skill on the wheel. */
  sel: number
  /** Whom the question is about; null for the user. */
  person: string | null
  /** Who is matched with the user; null until somebody is chosen. */
  ta: string | null
  /** The list of people is open. */
  taPick: boolean
  q: string
  /** Counts the taps on the wheel, each of which gives it a push. */
  kick: number
}

export const FIRST_ASK_STATE: AskState = { sel: 0, person: null, ta: null, taPick: false, q: '', kick: 0 }

export function selectAskSkill(state: AskState, sel: number): AskState {
  const { asksAbout } = askSkill(sel)
  return {
    ...state,
    sel,
    person: asksAbout === 'anyone' ? state.person : null,
    // Who was asked about is who interests them.
    ta: asksAbout === 'pair' ? (state.person ?? state.ta) : state.ta,
    taPick: false,
    q: sel === state.sel ? state.q : '',
    kick: state.kick + 1,
  }
}

export function pickAskPerson(state: AskState, id: string | null): AskState {
  const isPair = askSkill(state.sel).asksAbout === 'pair'
  return { ...state, ...(isPair ? { ta: id } : { person: id }), taPick: false }
}

/** Who isn't on record any more is not replaced by somebody else: the question is the user's own again. */
export function askedPeople({ person, ta }: AskState, contacts: readonly Subject[]) {
  const find = (id: string) => contacts.find(contact => contact.id === id)
  return {
    person: person === null ? undefined : find(person),
    partner: ta === null ? contacts[0] : find(ta),
  }
}

export function exampleQuestions(sel: number, isAboutMe: boolean): readonly string[] {
  const { self, other } = askSkill(sel).examples
  return isAboutMe ? self : (other ?? self)
}

/** What the chat needs for starting the ritual. */
export interface AskLaunch {
  intent: LaunchMode
  subjectId?: string
  partnerId?: string
  question: string
}

export function askLaunch(state: AskState, self: Subject | null, contacts: readonly Subject[]): AskLaunch {
  const { intent, asksAbout } = askSkill(state.sel)
  const { person, partner } = askedPeople(state, contacts)
  const question = state.q.trim()
  if (asksAbout === 'pair') return { intent, partnerId: partner?.id, question }
  return { intent, subjectId: (person ?? self)?.id, question }
}
