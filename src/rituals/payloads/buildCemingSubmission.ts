import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import type { Calendar, Gender, SubjectBody } from '@/shared/Subject.ts'
import { parseBirthPrefill } from './BirthPrefill.ts'
import { cemingFrame, cemingPickedSelf, cemingSubjectIdOf } from './cemingFrame.ts'

export interface CemingForm {
  name: string
  birth: { y: number; m: number; d: number; cal: Calendar }
  gender: Gender
  guardianConsent?: boolean
}

/** What the name form saves before the ritual goes on. */
export interface CemingSubmission {
  target: {
    subjectId: string
    forSelf: boolean
    name: string
    /** A new contact is created under this name. */
    pendingLabel?: string
  }
  body: SubjectBody
}

/** The form asks for the date only: hour and minute come from what the server suggested. */
export function buildCemingSubmission(
  snapshot: RitualSnapshot | null | undefined,
  form: CemingForm | null | undefined,
): CemingSubmission | null {
  const name = form?.name.trim()
  if (!snapshot || !form || !name) return null
  const subjectId = cemingSubjectIdOf(snapshot)
  const forSelf = cemingPickedSelf(snapshot)
  const prefill = parseBirthPrefill(cemingFrame(snapshot)?.birthPrefill)
  const { birth, gender, guardianConsent } = form
  return {
    target: { subjectId, forSelf, name, ...(!subjectId && !forSelf && { pendingLabel: name }) },
    body: {
      birthYear: birth.y,
      birthMonth: birth.m,
      birthDay: birth.d,
      birthHour: prefill?.h ?? 0,
      birthMinute: prefill?.mi ?? null,
      calendar: birth.cal,
      gender,
      ...(guardianConsent && { guardianConsent: true }),
    },
  }
}
