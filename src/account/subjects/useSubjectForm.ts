/*
 * Holds the state of a person form and decides what a submit leads to. `startForm` builds the
 * first state, edits go through `change`, and the form is validated anew on each render. A submit
 * opens the guardian's question, refuses somebody under 14, or goes on to `save`, which calls
 * `onSubmit`. A failed save ends as a message in the form, as a toast or in silence, depending on
 * whether the form is still open and the session still the same.
 */
import { useState } from 'react'
import { useStillOpen } from '@/pagestack/useStillOpen.ts'
import { notifier } from '@/platform/notifier.ts'
import { type BirthValue, sameBirthValue } from '@/shared/birth/BirthValue.ts'
import { isUnder14, MINOR_BLOCKED_TEXT, MINOR_CONSENT_TEXT } from '@/shared/birth/birthDate.ts'
import { contactLabelErrorMessage } from '@/shared/birth/subjectErrors.ts'
import {
  type SubjectFormOptions,
  type SubjectFormState,
  subjectBodyFromForm,
  validateSubjectForm,
} from '@/shared/birth/subjectForm.ts'
import {
  type SubjectPrefill,
  subjectFormFromPrefill,
  subjectFormFromSubject,
} from '@/shared/birth/subjectFormStart.ts'
import { switchBirthCalendar } from '@/shared/birth/switchBirthCalendar.ts'
import { clock } from '@/shared/clock.ts'
import type { Calendar, Gender, Subject, SubjectBody } from '@/shared/Subject.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { saveFailureWords } from './saveFailureWords.ts'
import { useEntriesOverLogin } from './useEntriesOverLogin.ts'

export interface SubjectFormInput extends SubjectFormOptions {
  /** The stored person to edit. */
  initial?: Subject | null
  /** Replaces the stored birth as a whole. */
  prefill?: SubjectPrefill
  /**
   * Replaces the stored or prefilled name unless it is `undefined`.
   */
  initialLabel?: string
  /**
   * `null` leaves the gender as it was; only `isGenderUnknown` clears it.
   */
  initialGender?: Gender | null
  /** Nobody has told the gender yet: the form begins without one. */
  isGenderUnknown?: boolean
  /** Gets the form as it is and as it opened. A rejection is shown in the form, or in a toast once that has been left. */
  onSubmit(edited: SubjectBody, opened: SubjectBody): Promise<unknown>
  /** Refuses people under 14. */
  minorGate?: boolean
  /** Lets a guardian agree for people under 14. */
  guardianConsentMode?: boolean
  /** For a form that is a page's own: what was entered is there again after the next login. */
  staysOverLogin?: boolean
}

export function useSubjectForm(input: SubjectFormInput) {
  const { initial = null, prefill, onSubmit, minorGate = false, guardianConsentMode = false } = input
  const { form, setForm, opened } = useEntriesOverLogin(() => startForm(input), input.staysOverLogin ?? false)
  // A prefilled birth counts as touched, so an error in it shows at once. Errors in the name wait
  // for the first edit.
  const [touched, setTouched] = useState({ label: false, birth: prefill !== undefined })
  // The object around the error makes a rejection with `undefined` count as a failure too.
  const [failure, setFailure] = useState<{ error: unknown }>()
  const [calendarError, setCalendarError] = useState<string>()
  const [isMinorRefused, setMinorRefused] = useState(false)
  const [isConsentOpen, setConsentOpen] = useState(false)
  const [isSaving, setSaving] = useState(false)
  const isStillOpen = useStillOpen()

  const { ok, errors } = validateSubjectForm(form, input)
  // A function, so that the age is measured at the moment of asking and not when the form opened.
  const isMinor = () => isUnder14(form.value, clock.now(), form.calendar)
  // A refusal of the name is shown beside the name, so `submitError` leaves it out and it isn't
  // told twice.
  const labelRefusal = input.requireLabel && contactLabelErrorMessage(failure?.error)
  const submitError = failure && !labelRefusal && saveFailureWords(failure.error, true)

  // An edit drops the last failure, which spoke of the entries before it.
  function change(part: Partial<SubjectFormState>) {
    setFailure(undefined)
    setForm(before => ({ ...before, ...part }))
  }

  async function save(consent?: { guardianConsent: true }) {
    setFailure(undefined)
    setSaving(true)
    // Taken before the wait. If the session has changed by the time the save fails, the numbers
    // differ and no toast tells the next person about it.
    const startedIn = currentSessionNumber()
    try {
      await onSubmit({ ...subjectBodyFromForm(form, input), ...consent }, subjectBodyFromForm(opened, input))
    } catch (error) {
      if (isStillOpen()) setFailure({ error })
      else if (startedIn === currentSessionNumber()) notifier.toast(saveFailureWords(error, false))
    } finally {
      setSaving(false)
    }
  }

  // Consent counts only for the birth it was given for. If the stored day is 8 and the form now
  // says 9, a person still under 14 needs it again; the same holds for a changed calendar.
  const hasConsentOnRecord =
    !!initial?.guardianConsentAt &&
    initial.calendar === form.calendar &&
    sameBirthValue(subjectFormFromSubject(initial).value, form.value)

  return {
    form,
    canSubmit: ok && !isSaving,
    /** Also once it has been chosen. */
    asksGender: opened.gender === null,
    isSaving,
    isConsentOpen,
    errors,
    /** Why nothing was saved; what is wrong with the name stands beside that. */
    submitError,
    labelRefusal,
    calendarError,
    labelMessage: (touched.label && errors.label) || labelRefusal,
    birthMessage: (touched.birth && errors.birth) || calendarError,
    minorMessage: guardianConsentMode
      ? isMinor() && MINOR_CONSENT_TEXT
      : isMinorRefused && MINOR_BLOCKED_TEXT,

    change,
    changeLabel(label: string) {
      setTouched(before => ({ ...before, label: true }))
      change({ label })
    },
    // The age refusal and the calendar message spoke of the old birth, so both go with it.
    changeBirth(value: BirthValue) {
      setTouched(before => ({ ...before, birth: true }))
      setMinorRefused(false)
      setCalendarError(undefined)
      change({ value })
    },
    changeCalendar(to: Calendar) {
      setMinorRefused(false)
      // Converts from the calendar the form still has, so this comes before `change`. Without a
      // message the call below clears an earlier one.
      const { message, ...switched } = switchBirthCalendar(form.value, form.calendar, to)
      setCalendarError(message)
      change(switched)
    },

    async submit() {
      // Consent mode wins over `minorGate`: with both set, a child leads to the question or, with
      // consent on record, straight to the save, never to the refusal.
      if (guardianConsentMode && isMinor() && !hasConsentOnRecord) setConsentOpen(true)
      else if (minorGate && !guardianConsentMode && isMinor()) setMinorRefused(true)
      else await save()
    },
    async confirmConsent() {
      setConsentOpen(false)
      // Saves directly, since going through `submit` would find no consent on record and ask
      // again.
      await save({ guardianConsent: true })
    },
    dismissConsent: () => setConsentOpen(false),
  }
}

/**
 * Later spreads win: the stored person, then the prefill, then the given name and gender.
 * `isGenderUnknown` comes last and so overrides even `initialGender`. A condition that doesn't
 * hold spreads nothing.
 */
function startForm(input: SubjectFormInput): SubjectFormState {
  const { initial = null, prefill, initialLabel, initialGender, isGenderUnknown } = input
  return {
    ...subjectFormFromSubject(initial),
    ...(prefill && subjectFormFromPrefill(prefill)),
    ...(initialLabel !== undefined && { label: initialLabel }),
    ...(initialGender && { gender: initialGender }),
    ...(isGenderUnknown && { gender: null }),
  }
}
