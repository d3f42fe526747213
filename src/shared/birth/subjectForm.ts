import type { Calendar, Gender, RelationKind, SubjectBody } from '../Subject.ts'
import {
  type BirthValue,
  DEFAULT_BIRTH_CALENDAR,
  DEFAULT_BIRTH_GENDER,
  EMPTY_BIRTH_VALUE,
  missingBirthParts,
} from './BirthValue.ts'
import { isValidBirthDate, isValidBirthTime } from './birthDate.ts'
import { RESERVED_SELF_LABELS } from './subjectLabels.ts'

export const SUBJECT_LABEL_MAX_LENGTH = 12
export const DUPLICATE_LABEL_TEXT = '已经有同名的亲友啦，换个称呼好区分'
export const SELF_LABEL_RESERVED_TEXT = '「我」是本人专属的称呼，给亲友换一个吧'

export const CALENDAR_OPTIONS: { key: Calendar; label: string }[] = [
  { key: 'solar', label: '阳历' },
  { key: 'lunar', label: '农历' },
]

export interface SubjectFormState {
  label: string
  value: BirthValue
  calendar: Calendar
  /** Null until it is chosen, where nobody knows it. */
  gender: Gender | null
  relation: RelationKind | null
}

export const EMPTY_SUBJECT_FORM: Readonly<SubjectFormState> = {
  label: '',
  value: EMPTY_BIRTH_VALUE,
  calendar: DEFAULT_BIRTH_CALENDAR,
  gender: DEFAULT_BIRTH_GENDER,
  relation: null,
}

export interface SubjectFormOptions {
  requireLabel: boolean
  /** Follows `requireLabel` when absent. */
  requireRelation?: boolean
  allowSelfLabel?: boolean
  /** Labels that other people already have. */
  takenLabels?: readonly string[]
}

export interface SubjectFormVerdict {
  ok: boolean
  errors: { label?: string; birth?: string }
  /** Keeps the form from being sent, without a message. */
  birthIncomplete: boolean
}

export function validateSubjectForm(
  { label, value, calendar, gender, relation }: SubjectFormState,
  options: SubjectFormOptions,
): SubjectFormVerdict {
  const errors: SubjectFormVerdict['errors'] = {}
  const labelError = options.requireLabel && findLabelError(label.trim(), options)
  if (labelError) errors.label = labelError

  const birthIncomplete = missingBirthParts(value).length > 0
  if (!birthIncomplete && !(isValidBirthDate(value, calendar) && isValidBirthTime(value))) {
    errors.birth = '生辰超出可填范围'
  }

  const relationMissing = isRelationRequired(options) && relation === null
  const ok = !birthIncomplete && gender !== null && !relationMissing && !errors.label && !errors.birth
  return { ok, errors, birthIncomplete }
}

function findLabelError(label: string, { allowSelfLabel, takenLabels = [] }: SubjectFormOptions) {
  if (!label) return '给 TA 起个称呼'
  const reserved = !allowSelfLabel && findReservedLabelError(label)
  if (reserved) return reserved
  if (takenLabels.some(taken => taken.trim() === label)) return DUPLICATE_LABEL_TEXT
  return null
}

/** Somebody else can't be called like the user in lists of people. */
export const findReservedLabelError = (label: string) =>
  RESERVED_SELF_LABELS.includes(label.trim().toLowerCase()) && SELF_LABEL_RESERVED_TEXT

export function isRelationRequired({ requireRelation, requireLabel }: SubjectFormOptions): boolean {
  return requireRelation ?? requireLabel
}

/** Only that of a valid form can be saved. As the form opened, the birth and the gender may be missing. */
export function subjectBodyFromForm(form: SubjectFormState, options: SubjectFormOptions): SubjectBody {
  const gender = form.gender as Gender
  const body = { ...selfSubjectBody(form.value, form.calendar, gender), label: form.label.trim() }
  return isRelationRequired(options) && form.relation ? { ...body, relation: form.relation } : body
}

/** The user's own record needs no label. */
export function selfSubjectBody(value: BirthValue, calendar: Calendar, gender: Gender): SubjectBody {
  const { birthYear, birthMonth, birthDay, birthHour, birthMinute } = value
  return { label: '', birthYear, birthMonth, birthDay, birthHour, birthMinute, calendar, gender }
}
