/*
 * Reads the people a ritual offers from a payload of unknown shape. The three exported parsers
 * share one private reader, which checks the common fields; each passes a function that adds what
 * its own ritual needs. A bad entry is dropped on its own, and a payload without a list gives an
 * empty array.
 */
import { isText } from '@/shared/isText.ts'
import type { Subject } from '@/shared/Subject.ts'
import { asPlainObject, isOneOf, isPlainObject, type PlainObject } from '@/shared/values.ts'

/** A person whom a ritual offers to read. */
export interface RitualCandidate {
  id: string
  label: string
  kind: Subject['kind']
  /**
   * True only if the payload says exactly true; a missing or odd value counts as no birth.
   */
  hasBirth: boolean
}

export interface CemingCandidate extends RitualCandidate {
  hasName: boolean
}

export interface HepanCandidate extends RitualCandidate {
  /**
   * False unless the entry says true, the opposite default to hasName.
   */
  isMinor: boolean
}

export const parseRitualCandidates = (payload: unknown): RitualCandidate[] =>
  parseCandidates(payload, () => ({}))

export function parseCemingCandidates(payload: unknown): CemingCandidate[] {
  // Only a person who is said to have no name needs to be asked for it.
  return parseCandidates(payload, entry => ({ hasName: entry.hasName !== false }))
}

export function parseHepanCandidates(payload: unknown): HepanCandidate[] {
  return parseCandidates(payload, entry => ({ isMinor: entry.isMinor === true }))
}

/**
 * The type of the result follows from readExtra: its fields are merged into the common ones. It
 * gets the raw entry and has to check what it reads there.
 */
function parseCandidates<Extra>(payload: unknown, readExtra: (entry: PlainObject) => Extra) {
  const candidates = asPlainObject(payload)?.candidates
  if (!Array.isArray(candidates)) return []
  // Entries that aren't objects go first, since taking fields from null would throw. flatMap then
  // drops or keeps an entry by returning an empty or a one-element array, and the order stays.
  return candidates.filter(isPlainObject).flatMap(entry => {
    const { id, label, kind, hasBirth } = entry
    if (!isText(id) || !isText(label) || !isOneOf(['self', 'contact'] as const, kind)) return []
    return [{ id, label, kind, hasBirth: hasBirth === true, ...readExtra(entry) }]
  })
}
