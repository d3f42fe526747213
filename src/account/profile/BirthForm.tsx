import { CALENDAR_OPTIONS } from '@/shared/birth/subjectForm.ts'
import type { Gender, Subject, SubjectBody } from '@/shared/Subject.ts'
import { Button } from '@/ui/Button.tsx'
import { SegmentedControl } from '@/ui/SegmentedControl.tsx'
import { BirthWheelPicker } from '@/ui/wheel/BirthWheelPicker.tsx'
import { FormMessage } from '../subjects/FormMessage.tsx'
import { useSubjectForm } from '../subjects/useSubjectForm.ts'

interface BirthFormProps {
  self: Subject | null
  /** Saved with the birth, though the form doesn't show it. */
  gender: Gender | null
  onSubmit: (body: SubjectBody) => Promise<void>
}

/** The user's own birth, without name and gender. */
export function BirthForm({ self, gender, onSubmit }: BirthFormProps) {
  const subject = useSubjectForm({
    initial: self,
    initialLabel: '',
    initialGender: gender,
    requireLabel: false,
    minorGate: true,
    onSubmit,
  })
  const { value, calendar } = subject.form

  return (
    <div className="flex flex-col gap-12">
      <div className="text-center font-ui text-10 text-ink-faint">历法</div>
      <SegmentedControl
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
      <FormMessage>{subject.errors.birth}</FormMessage>
      <FormMessage>{subject.calendarError}</FormMessage>
      <FormMessage>{subject.minorMessage}</FormMessage>
      <FormMessage>{subject.submitError}</FormMessage>
      <Button
        variant="primary"
        className="mt-12 w-full"
        disabled={!subject.canSubmit}
        onClick={subject.submit}
        data-testid="birth-form.submit"
      >
        {subject.isSaving ? '保存中…' : '保 存'}
      </Button>
    </div>
  )
}
