/*
 * Collects the user's own calendar and birth, plus their gender where none is known yet, and
 * passes the result to the caller for saving. `useSubjectForm` holds the entries, the errors and
 * the submit state. The component gives it the starting values, draws what comes back and reports
 * each change to it, so it keeps no state of its own.
 */
import { CALENDAR_OPTIONS } from '@/shared/birth/subjectForm.ts'
import { type Gender, isGender, type Subject } from '@/shared/Subject.ts'
import { Button } from '@/ui/Button.tsx'
import { GenderSegmentedControl } from '@/ui/fields/GenderSegmentedControl.tsx'
import { SegmentedControl } from '@/ui/fields/SegmentedControl.tsx'
import { BirthWheelPicker } from '@/ui/wheel/BirthWheelPicker.tsx'
import { FormMessages } from '../subjects/FormMessages.tsx'
import { type SubjectFormInput, useSubjectForm } from '../subjects/useSubjectForm.ts'

interface BirthFormProps {
  self: Subject | null
  /** Saved with the birth. The form only shows it where it has to ask. */
  gender: Gender | null
  onSubmit: SubjectFormInput['onSubmit']
}

/** The user's own birth, without their name. */
export function BirthForm({ self, gender, onSubmit }: BirthFormProps) {
  // `gender` goes before the gender stored with the birth, which counts only where `gender` is
  // null: null beside a stored 'male' makes `isGenderUnknown` false. A label can't be required,
  // since there is no field here to enter one.
  const subject = useSubjectForm({
    initial: self,
    initialLabel: '',
    initialGender: gender,
    isGenderUnknown: !isGender(gender ?? self?.gender),
    requireLabel: false,
    minorGate: true,
    staysOverLogin: true,
    onSubmit,
  })
  // Renamed because the `gender` prop is what the form started with, while this one follows the
  // user's choice.
  const { value, calendar, gender: chosenGender } = subject.form

  return (
    <>
      {subject.asksGender && (
        <>
          <Caption>性别</Caption>
          <GenderSegmentedControl
            className="mb-20"
            value={chosenGender}
            onChange={gender => subject.change({ gender })}
          />
        </>
      )}
      <Caption>历法</Caption>
      <SegmentedControl
        className="mb-20"
        options={CALENDAR_OPTIONS}
        value={calendar}
        onChange={subject.changeCalendar}
      />
      <BirthWheelPicker value={value} calendar={calendar} onChange={subject.changeBirth} />
      <FormMessages
        of={[subject.errors.birth, subject.calendarError, subject.minorMessage, subject.submitError]}
      />
      <Button
        variant="primary"
        className="mt-8 w-full"
        disabled={!subject.canSubmit}
        onClick={subject.submit}
        data-testid="birth-form.submit"
      >
        {subject.isSaving ? '保存中…' : '保 存'}
      </Button>
    </>
  )
}

const Caption = ({ children }: { children: string }) => (
  <div className="mb-8 text-center font-ui text-10 text-ink-faint">{children}</div>
)
