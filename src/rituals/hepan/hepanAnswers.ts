/*
 * Builds the answers to the steps of a match as plain objects, so that the screens needn't know
 * their field names.
 */
import type { HepanRelation, HepanStage } from '@/shared/hepanRelations.ts'
import type { HepanConfirmView } from './hepanView.ts'

/** What the match posts back for its steps. */
export const hepanSetupAnswer = (relation: HepanRelation, stage: HepanStage) => ({ relation, stage })

export const hepanPickAnswer = (subjectId: string, name: string, isSelf: boolean) => ({
  subjectId,
  name,
  isSelf,
})

/**
 * Only the ids of the two persons go back, not their labels or births.
 */
export const hepanConfirmAnswer = ({ relation, stage, a, b }: HepanConfirmView) => ({
  confirmed: true,
  relation,
  stage,
  subjectIdA: a.subjectId,
  subjectIdB: b.subjectId,
})

export const hepanEditAnswer = () => ({ edited: true })
