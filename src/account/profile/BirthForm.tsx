import { CALENDAR_OPTIONS } from '@/shared/birth/subjectForm.ts'
import type { Gender, Subject } from '@/shared/Subject.ts'
import { Button } from '@/ui/Button.tsx'
import { SegmentedControl } from '@/ui/fields/SegmentedControl.tsx'
import { BirthWheelPicker } from '@/ui/wheel/BirthWheelPicker.tsx'
import { FormMessages } from '../subjects/FormMessages.tsx'
import { type SubjectFormInput, useSubjectForm } from '../subjects/useSubjectForm.ts'

interface BirthFormProps {
  self: Subject | null
  /** Saved with the birth, though the form doesn't show it. */
  gender: Gender | null
  onSubmit: SubjectFormInput['onSubmit']
}

/** The user's own birth, without name and gender. */
export function BirthForm({ self, gender, onSubmit }: BirthFormProps) {
  const subject = useSubjectForm({
    initial: self,
    initialLabel: '',
    initialGender: gender,
    requireLabel: false,
    minorGate: true,
    staysOverLogin: true,
    onSubmit,
  })
  const { value, calendar } = subject.form

  return (
    <>
      <div className="mb-8 text-center font-ui text-10 text-ink-faint">历法</div>
      <SegmentedControl
        className="mb-20"
        options={CALENDAR_OPTIONS}
        value={calendar}
        onChange={to => {
          subject.clearSubmitError()
          subject.changeCalendar(to)
        }}
      />
      <BirthWheelPicker
        value={value}
        calendar={calendar}
        onChange={changed => {
          subject.clearSubmitError()
          subject.changeBirth(changed)
        }}
      />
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
