/*
 * Turns a ritual snapshot into the one view that the name ritual has to show. The frame is taken
 * out of the snapshot first, then a finished cast is looked for, and only then does the frame's
 * type choose between picking, collecting and confirming. The request built for collecting is also
 * what isBirthUntouched later compares the filled form with.
 */
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { DEFAULT_BIRTH_CALENDAR } from '@/shared/birth/BirthValue.ts'
import { textOf } from '@/shared/looseFields.ts'
import { type Gender, isGender } from '@/shared/Subject.ts'
import { type BirthPrefill, parseBirthPrefill } from '../payloads/BirthPrefill.ts'
import type { CemingForm } from '../payloads/buildCemingSubmission.ts'
import { cemingFrame, cemingPickedSelf, cemingSubjectIdOf } from '../payloads/cemingFrame.ts'
import { type CemingConfirmView, parseCemingConfirm } from '../payloads/parseCemingConfirm.ts'
import { type CemingCandidate, parseCemingCandidates } from '../payloads/ritualCandidates.ts'
import { type CemingSoul, parseCemingSoul } from './cast/CemingSoul.ts'

/** What the name form starts from. */
export interface CemingNameRequest {
  /** Empty while nobody is on record. */
  subjectId: string
  /** The name is the user's own. */
  forSelf: boolean
  name: string
  /**
   * Without it isBirthUntouched is false, as a missing year equals none that was entered.
   */
  birth?: BirthPrefill
  gender?: Gender
}

/** The form came back with the birth on record that it started from. */
export const isBirthUntouched = (
  { subjectId, birth }: CemingNameRequest,
  { y, m, d, cal }: CemingForm['birth'],
) =>
  subjectId !== '' &&
  birth?.y === y &&
  birth.m === m &&
  birth.d === d &&
  (birth.cal ?? DEFAULT_BIRTH_CALENDAR) === cal

export type CemingView =
  | { kind: 'pick'; candidates: CemingCandidate[] }
  | { kind: 'collect'; request: CemingNameRequest }
  | { kind: 'confirm'; confirm: CemingConfirmView }
  | { kind: 'cast'; soul: CemingSoul }
  /** Nothing to show, or nothing that can be read. */
  | { kind: 'unknown' }

export function cemingView(snapshot: RitualSnapshot): CemingView {
  const frame = cemingFrame(snapshot)
  const soul = parseCemingSoul(frame?.soul)
  // A soul that can be read wins over the type of the frame, so the switch below only sees frames
  // without one.
  if (soul) return { kind: 'cast', soul }
  switch (frame?.type) {
    case 'ceming_pick_subject':
      return { kind: 'pick', candidates: parseCemingCandidates(frame) }
    case 'ceming_collect_name': {
      // Subject and self come from the snapshot, the prefills from the frame. A gender that isn't
      // valid leaves no key behind, so the form starts without a choice.
      const request = {
        subjectId: cemingSubjectIdOf(snapshot),
        forSelf: cemingPickedSelf(snapshot),
        name: textOf(frame.namePrefill),
        birth: parseBirthPrefill(frame.birthPrefill),
        ...(isGender(frame.genderPrefill) && { gender: frame.genderPrefill }),
      }
      return { kind: 'collect', request }
    }
    case 'ceming_confirm_name': {
      const confirm = parseCemingConfirm(frame)
      // A confirmation that can't be parsed is treated like an unknown step, so the confirm view
      // can rely on its data.
      return confirm ? { kind: 'confirm', confirm } : { kind: 'unknown' }
    }
    default:
      return { kind: 'unknown' }
  }
}
