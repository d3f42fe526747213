/*
 * Turns a scenario with a subject slot into the people it can be asked about, and the chosen
 * person into the text and options to send. The options come from buildSubjectOptions; their keys,
 * the minor check, the chip rows and the split template are all derived from them. A choice ends
 * in scenarioSubjectSendPlan, while a scenario without a slot has no options and goes through
 * scenarioFixedSendPlan. Nothing is stored here: results depend on the arguments alone.
 */
import type { SubjectRef } from '@/chat/engine/launch/skillLaunch.ts'
import type { Scenario } from '@/shared/chat/parseScenarioList.ts'
import type { Subject } from '@/shared/Subject.ts'
import type { ScenarioEvent } from './ScenarioEvent.ts'

/** Whom a question can be about. */
export interface SubjectOption {
  kind: 'self' | 'contact' | 'new'
  label: string
  subjectId?: string
  isMinor?: boolean
}

export const SUBJECT_PLACEHOLDER = '{主体}'
const SELF_SUBJECT_WORD = '我'

export const hasSubjectSlot = ({ subjectSlot }: Scenario) => subjectSlot !== undefined
/**
 * Empty for a scenario with a slot, since its text depends on the person chosen.
 */
export const scenarioFixedText = (scenario: Scenario) =>
  hasSubjectSlot(scenario) ? '' : (scenario.text ?? '')
const includesSelf = ({ subjectSlot }: Scenario) => subjectSlot?.candidates === 'selfAndContacts'

export function buildSubjectOptions(
  scenario: Scenario,
  self: Subject | null | undefined,
  contacts: readonly Subject[],
): SubjectOption[] {
  if (!hasSubjectSlot(scenario)) return []
  // An empty id is left out like a missing one, so that person is sent without a subjectRef, and a
  // contact is keyed by its label.
  const personOf = (subject?: Subject | null) => ({
    ...(subject?.id && { subjectId: subject.id }),
    isMinor: subject?.isMinor === true,
  })
  return [
    ...(includesSelf(scenario) ? [{ kind: 'self', label: '我自己', ...personOf(self) } as const] : []),
    ...contacts.map(contact => ({ kind: 'contact', label: contact.label, ...personOf(contact) }) as const),
    { kind: 'new', label: '新的人' },
  ]
}

/**
 * The prefix keeps a contact whose id or label is "new" or "self" apart from the options whose key
 * is their kind.
 */
export const subjectOptionKey = ({ kind, subjectId, label }: SubjectOption) =>
  kind === 'contact' ? `c:${subjectId ?? label}` : kind

/**
 * Has to equal what subjectOptionKey gives for the self option.
 */
export const defaultSubjectKey = (scenario: Scenario) => (includesSelf(scenario) ? 'self' : null)

export const isMinorBlocked = ({ minorGate }: Scenario, { isMinor }: SubjectOption) =>
  minorGate === true && isMinor === true

/** In px, with their gaps. */
const CHIP_PADDING = 26
const CHIP_CHARACTER = 15
const CHIP_PLUS = 16
const CHIP_GAP = 6

/**
 * Spreading the label counts code points, so a character stored as a surrogate pair counts once.
 */
const subjectChipWidth = ({ kind, label }: SubjectOption) =>
  CHIP_PADDING + CHIP_CHARACTER * [...label].length + (kind === 'new' ? CHIP_PLUS : 0)

/** One row where all fit, else two; a new person comes last. */
export function subjectOptionRows(options: readonly SubjectOption[], width: number): SubjectOption[][] {
  // The sum starts at minus one gap because n chips have only n - 1 gaps between them.
  const needed = options.reduce((sum, option) => sum + subjectChipWidth(option) + CHIP_GAP, -CHIP_GAP)
  if (options.length <= 1 || needed <= width) return [[...options]]
  const people = options.filter(({ kind }) => kind !== 'new')
  // Dealt in turn: indexes 0, 2, 4 go to the first row and 1, 3, 5 to the second.
  const rows = [0, 1].map(row => people.filter((_, index) => index % 2 === row))
  rows[1]?.push(...options.filter(({ kind }) => kind === 'new'))
  return rows.filter(row => row.length > 0)
}

const templateOf = ({ textTemplate, text }: Scenario) => textTemplate ?? text ?? ''

/** The question around the person's name. A question about someone new has no place for one. */
export function splitScenarioTemplate(scenario: Scenario, option: SubjectOption | null) {
  if (option?.kind === 'new') {
    return { segments: [], name: '', showBlank: false, fullText: scenarioPromptFor(scenario, option) }
  }
  return {
    segments: templateOf(scenario).split(SUBJECT_PLACEHOLDER),
    name: option ? subjectWord(option) : '',
    showBlank: option === null,
    fullText: null,
  }
}

export function scenarioPromptFor(scenario: Scenario, option: SubjectOption): string {
  const template = templateOf(scenario)
  // Joining inserts the name literally, whereas a replacement string in replaceAll would give "$&"
  // in a label a special meaning.
  return option.kind === 'new'
    ? (scenario.textFallback ?? template.replaceAll(SUBJECT_PLACEHOLDER, ''))
    : template.split(SUBJECT_PLACEHOLDER).join(subjectWord(option))
}

const subjectWord = ({ kind, label }: SubjectOption) => (kind === 'self' ? SELF_SUBJECT_WORD : label)

/** What is sent, and what is counted once it has arrived. */
export interface ScenarioSendPlan {
  scenarioId: string
  text: string
  sendOpts: { scenarioId: string; subjectRef?: SubjectRef; subjectIsNew?: true }
  successEvents: readonly ScenarioEvent[]
}

/**
 * The text and subjectRef come from the same option, so the person named is the one referred to.
 */
export function scenarioSubjectSendPlan(scenario: Scenario, option: SubjectOption): ScenarioSendPlan {
  const { scenarioId } = scenario
  const { kind, subjectId } = option
  return {
    scenarioId,
    text: scenarioPromptFor(scenario, option),
    sendOpts: {
      scenarioId,
      ...(kind === 'new' ? { subjectIsNew: true } : subjectId && { subjectRef: { subjectId } }),
    },
    successEvents: [
      { type: 'subject_select', scenarioId, subjectKind: kind },
      { type: 'send', scenarioId },
    ],
  }
}

export function scenarioFixedSendPlan(scenario: Scenario): ScenarioSendPlan {
  const { scenarioId } = scenario
  return {
    scenarioId,
    text: scenarioFixedText(scenario),
    sendOpts: { scenarioId },
    successEvents: [{ type: 'send', scenarioId }],
  }
}
