/*
 * Turns an unchecked response body into scenarios and timeslot rules. Each record is judged alone,
 * so a bad one is dropped without losing the others. A body that isn't an object is read as one
 * without fields.
 */
import { numberOf, optionalText, recordsOf, wholeTexts } from '../looseFields.ts'
import { asPlainObject, isFiniteNumber, type PlainObject } from '../values.ts'

export interface Scenario {
  scenarioId: string
  title: string
  category: 'fortune' | 'love' | 'family' | 'date' | 'self' | 'care'
  icon?: string
  featured?: boolean
  text?: string
  /** Holds "{主体}" where the person's name goes. */
  textTemplate?: string
  textFallback?: string
  subjectSlot?: { candidates: string }
  minorGate?: boolean
}

export interface ScenarioList {
  scenarios: Scenario[]
  timeslotRules: {
    category: Scenario['category']
    startMinute: number
    endMinute: number
    targetGroup: number
    targetPosition: number
  }[]
  groupSize?: number
}

/** Leaves out questions that have no name or no words, and rules that don't say when or where. */
export function parseScenarioList(body: unknown): ScenarioList {
  const { scenarios, timeslotRules, groupSize } = asPlainObject(body) ?? {}
  // `flatMap` drops the rejected scenarios, as each null becomes an empty list.
  return {
    scenarios: recordsOf(scenarios).flatMap(fields => parseScenario(fields) ?? []),
    timeslotRules: recordsOf(timeslotRules).filter(isTimeslotRule),
    groupSize: numberOf(groupSize),
  }
}

function parseScenario(fields: PlainObject): Scenario | null {
  const names = wholeTexts(fields, ['scenarioId', 'title'])
  const text = optionalText(fields.text)
  const textTemplate = optionalText(fields.textTemplate)
  const subjectSlot = asPlainObject(fields.subjectSlot) ?? undefined
  // A template counts only together with a subject slot, and `textFallback` alone doesn't count as
  // words.
  const hasWords = Boolean(text || (subjectSlot && textTemplate))
  if (!names || !hasWords) return null
  // The order matters: the checked fields come after the raw ones and replace them. Others, such
  // as `category` and `icon`, pass through as received.
  return {
    ...(fields as unknown as Scenario),
    ...names,
    text,
    textTemplate,
    textFallback: optionalText(fields.textFallback),
    subjectSlot: subjectSlot as Scenario['subjectSlot'],
  }
}

/**
 * Asks for numbers, not for truthy values, so a rule that starts at minute 0 stays.
 */
const isTimeslotRule = (rule: PlainObject): rule is PlainObject & ScenarioList['timeslotRules'][number] =>
  [rule.startMinute, rule.endMinute, rule.targetGroup, rule.targetPosition].every(isFiniteNumber)
