/*
 * Turns an untyped payload into the data of the match card, or into null when a required field
 * can't be used.
 */
import { clampStars } from '@/shared/charts/pentagon.ts'
import {
  HEPAN_RELATIONS,
  HEPAN_STAGES,
  type HepanRelation,
  type HepanStage,
} from '@/shared/hepanRelations.ts'
import { isText } from '@/shared/isText.ts'
import { recordsOf } from '@/shared/looseFields.ts'
import { asPlainObject, isOneOf } from '@/shared/values.ts'

/** How two people match, for the card of their report. */
export interface HepanRecap {
  relation: HepanRelation
  stage: HepanStage
  aName: string
  bName: string
  axes: { t: string; stars: number; low: boolean }[]
  /** Their zodiac animals. */
  zodA?: string
  zodB?: string
}

export function parseHepanRecap(payload: unknown): HepanRecap | null {
  const fields = asPlainObject(payload)
  if (!fields) return null
  // The first of the three places that holds an object wins for good: a reportRecap with a bad
  // field gives null, even if recap beside it would do.
  const recap = asPlainObject(fields.reportRecap) ?? asPlainObject(fields.recap) ?? fields
  const { relation, stage, aName, bName, zodA, zodB } = recap
  if (!isOneOf(HEPAN_RELATIONS, relation) || !isOneOf(HEPAN_STAGES, stage)) return null
  if (!isText(aName) || !isText(bName)) return null
  // An axis without a text label is dropped alone, and low counts only when it is exactly true.
  // The recap fails once no axis is left.
  const axes = recordsOf(recap.axes).flatMap(({ t, stars, low }) =>
    isText(t) ? { t, stars: clampStars(stars), low: low === true } : [],
  )
  if (axes.length === 0) return null
  return {
    relation,
    stage,
    aName,
    bName,
    axes,
    ...(isText(zodA) && { zodA }),
    ...(isText(zodB) && { zodB }),
  }
}
