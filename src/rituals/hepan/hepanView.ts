/*
 * Turns the loose state of a ritual into the one view that the match has to show. A cast that can
 * be read comes before anything else; failing that, the type of the current frame decides.
 * Payloads are checked here, so the screens get typed values, and what can't be read ends as
 * 'unknown' instead of an error.
 */
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import {
  HEPAN_RELATIONS,
  HEPAN_STAGES,
  type HepanRelation,
  type HepanStage,
} from '@/shared/hepanRelations.ts'
import { textFields } from '@/shared/looseFields.ts'
import { asPlainObject, isOneOf, isPlainObject, type PlainObject } from '@/shared/values.ts'
import { type HepanCandidate, parseHepanCandidates } from '../payloads/ritualCandidates.ts'
import { type HepanCast, parseHepanCast } from './cast/HepanCast.ts'

interface HepanPerson {
  subjectId: string
  subjectLabel: string
  birthSummary: string
}

/** The two persons and what is between them, before their charts are put side by side. */
export interface HepanConfirmView {
  relation: HepanRelation
  stage: HepanStage
  a: HepanPerson
  b: HepanPerson & { hourKnown: boolean }
}

export type HepanView =
  | { kind: 'setup' }
  | { kind: 'pick-a' | 'pick-b'; relation: HepanRelation; candidates: HepanCandidate[] }
  | { kind: 'confirm'; confirm: HepanConfirmView }
  | { kind: 'cast'; cast: HepanCast }
  /** Nothing to show, or nothing that can be read. */
  | { kind: 'unknown' }

export function hepanView({ collected, current }: Pick<RitualSnapshot, 'collected' | 'current'>): HepanView {
  // The computed answer is tried before the persisted one, and the first that parses wins.
  for (const answer of [collected.compute, collected.persist]) {
    const cast = parseHepanCast(asPlainObject(answer)?.hepan)
    if (cast) return { kind: 'cast', cast }
  }
  // Without an interactive step the frame is empty, has no type, and falls through to 'unknown'.
  const frame: PlainObject = current.kind === 'interactive' ? current.payload : {}
  // A function, so that candidates are parsed for the two pick frames only. A relation that isn't
  // known becomes 'romance' here, while the confirm step refuses it.
  const people = () => ({
    relation: isOneOf(HEPAN_RELATIONS, frame.relation) ? frame.relation : 'romance',
    candidates: parseHepanCandidates(frame),
  })
  switch (frame.type) {
    case 'hepan_setup':
      return { kind: 'setup' }
    case 'hepan_pick_a':
      return { kind: 'pick-a', ...people() }
    case 'hepan_pick_b':
      return { kind: 'pick-b', ...people() }
    case 'hepan_confirm': {
      const confirm = parseHepanConfirm(frame)
      return confirm ? { kind: 'confirm', confirm } : { kind: 'unknown' }
    }
    default:
      return { kind: 'unknown' }
  }
}

const PERSON_FIELDS = ['subjectId', 'subjectLabel', 'birthSummary'] as const

/**
 * Null if the relation, the stage or either person can't be read: a match must not be confirmed on
 * a guess.
 */
function parseHepanConfirm({ relation, stage, a, b }: PlainObject): HepanConfirmView | null {
  if (!isOneOf(HEPAN_RELATIONS, relation) || !isOneOf(HEPAN_STAGES, stage)) return null
  if (!isPlainObject(a) || !isPlainObject(b)) return null
  // The hour counts as known unless the payload says false outright; a missing flag is taken as
  // true.
  return {
    relation,
    stage,
    a: textFields(a, PERSON_FIELDS),
    b: { ...textFields(b, PERSON_FIELDS), hourKnown: b.hourKnown !== false },
  }
}
