/*
 * Turns the loosely typed snapshot of the ritual into one typed frame for the screen to show. A
 * readable result wins over any step; otherwise the type of the interactive payload picks the
 * function that reads it. Optional fields that can't be read are left out, while a missing
 * required one makes the window or birth frame null. The kind field tells the frames apart, so
 * code that switches on it gets the right fields.
 */
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { isDateShaped } from '@/shared/isoDate.ts'
import { isText } from '@/shared/isText.ts'
import { recordsOf, textOf } from '@/shared/looseFields.ts'
import { asPlainObject, isNonBlankString, isOneOf, type PlainObject } from '@/shared/values.ts'
import { parseZeshiResult, ZESHI_GRANULARITIES, type ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'
import { ZESHI_WINDOWS, type ZeshiWindowDays } from '@/shared/zeshi/zeshiRequest.ts'
import { normalizeZeshiCandidate, type ZeshiCandidate, type ZeshiGranularity } from './ZeshiCandidate.ts'

export interface ZeshiEventOption {
  key: string
  label: string
  gran: ZeshiGranularity
}

export interface ZeshiEventFrame {
  kind: 'event'
  events: ZeshiEventOption[]
  /**
   * What the conversation has named; it may be a key, a label or free words, and presetEvent sorts
   * that out.
   */
  prefill?: { event: string; note?: string }
}

export interface ZeshiWindowFrame {
  kind: 'window'
  event: string
  note?: string
  minDate: string
  maxDate: string
  /**
   * One of the offered lengths, also when the payload asks for another.
   */
  windowDays: ZeshiWindowDays
  candidate?: ZeshiCandidate
}

export interface ZeshiBirthFrame {
  kind: 'birth'
  hasBirth: boolean
  birthSummary?: string
  event?: string
}

export type ZeshiFrame =
  ZeshiEventFrame | ZeshiWindowFrame | ZeshiBirthFrame | { kind: 'cast'; rz: ZeshiResult }

/** What the ritual shows. Null while the server works, and for a step that can't be read. */
export function deriveZeshiFrame({ collected, current }: RitualSnapshot): ZeshiFrame | null {
  // Has to come before the look at the current step, so that a finished cast shows whatever step
  // is reported.
  const rz = zeshiResultFromCollected(collected)
  if (rz) return { kind: 'cast', rz }
  if (current.kind !== 'interactive') return null
  const { payload } = current
  switch (payload.type) {
    case 'zeshi_pick_event':
      return eventFrame(payload)
    case 'zeshi_pick_window':
      return windowFrame(payload)
    case 'zeshi_confirm_birth':
      return birthFrame(payload, collected)
    default:
      return null
  }
}

function zeshiResultFromCollected({ compute_cast, persist_artifact }: PlainObject): ZeshiResult | null {
  // The order is the order of preference: the stored answer counts only if the computed one can't
  // be parsed.
  const results = [compute_cast, persist_artifact].map(answer => parseZeshiResult(asPlainObject(answer)?.rz))
  return results.find(rz => rz !== null) ?? null
}

function eventFrame({ events, prefill }: PlainObject): ZeshiEventFrame {
  // A prefill that is no object becomes an empty one. A note without an event is dropped, as it
  // has nothing to explain.
  const { event, note } = asPlainObject(prefill) ?? {}
  return {
    kind: 'event',
    events: parseZeshiEvents(events),
    ...(typeof event === 'string' && { prefill: { event, ...(typeof note === 'string' && { note }) } }),
  }
}

function parseZeshiEvents(events: unknown): ZeshiEventOption[] {
  // Returning an empty array drops an option without key, label or known granularity; the others
  // keep their order.
  return recordsOf(events).flatMap(({ key, label, gran }) =>
    isText(key) && isText(label) && isOneOf(ZESHI_GRANULARITIES, gran) ? { key, label, gran } : [],
  )
}

function windowFrame({ event, note, minDate, maxDate, ...payload }: PlainObject): ZeshiWindowFrame | null {
  // The step can't work without its event and both dates. Only the shape of the dates is checked
  // here, not which comes first.
  if (!isText(event) || !isDateShaped(minDate) || !isDateShaped(maxDate)) return null
  const candidate = normalizeZeshiCandidate(payload.candidate)
  return {
    kind: 'window',
    event,
    minDate,
    maxDate,
    windowDays: isOneOf(ZESHI_WINDOWS, payload.windowDays) ? payload.windowDays : ZESHI_WINDOWS[0],
    ...(isText(note) && { note }),
    ...(candidate && { candidate }),
  }
}

function birthFrame({ hasBirth, birthSummary }: PlainObject, collected: PlainObject): ZeshiBirthFrame | null {
  // False is a proper answer and differs from a missing one, so the type is tested and not the
  // truth of the value.
  if (typeof hasBirth !== 'boolean') return null
  // The classified event goes first, the picked one stands in when that is missing or blank.
  const names = [asPlainObject(collected.classify_event)?.evKey, asPlainObject(collected.pick_event)?.event]
  // With neither name usable the text is empty, and the frame goes without an event.
  const event = textOf(names.find(isNonBlankString)).trim()
  return {
    kind: 'birth',
    hasBirth,
    ...(typeof birthSummary === 'string' && { birthSummary }),
    ...(event && { event }),
  }
}
