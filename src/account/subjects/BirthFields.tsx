/*
 * Places the calendar and gender controls side by side above the birth wheel. It keeps no state:
 * each choice goes out through a callback and shows only once the caller passes the new value back
 * in. The calendar also goes to the wheel, so both have to change together.
 */
import type { BirthValue } from '@/shared/birth/BirthValue.ts'
import { CALENDAR_OPTIONS } from '@/shared/birth/subjectForm.ts'
import type { Calendar, Gender } from '@/shared/Subject.ts'
import { GenderSegmentedControl } from '@/ui/fields/GenderSegmentedControl.tsx'
import { SegmentedControl } from '@/ui/fields/SegmentedControl.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { BirthWheelPicker } from '@/ui/wheel/BirthWheelPicker.tsx'
import { FormSection } from './FormSection.tsx'
import './subjectForm.css'

interface BirthFieldsProps {
  value: BirthValue
  onChange: (value: BirthValue) => void
  /**
   * The calendar in which `value` is expressed. Switching it reports the calendar alone;
   * converting the birth is left to the caller, as `useSubjectForm` does with
   * `switchBirthCalendar`.
   */
  calendar: Calendar
  onCalendarChange: (calendar: Calendar) => void
  /**
   * `null` while nothing has been chosen. The callback takes no `null`, so a choice can be changed
   * here but not taken back.
   */
  gender: Gender | null
  onGenderChange: (gender: Gender) => void
  tone?: 'light' | 'dark'
  granularity?: 'minute' | 'day'
  wheelTestId?: string
}

/** When a person was born, in which calendar, and their gender. */
export const BirthFields = ({
  value,
  onChange,
  calendar,
  onCalendarChange,
  gender,
  onGenderChange,
  tone,
  granularity,
  wheelTestId,
}: BirthFieldsProps) => (
  <>
    <div className="mb-22 flex gap-12">
      <FormSection caption="历法" className="flex-1">
        <SegmentedControl
          options={CALENDAR_OPTIONS}
          value={calendar}
          onChange={onCalendarChange}
          tone={tone}
        />
      </FormSection>
      <FormSection caption="性别" className="flex-1">
        <GenderSegmentedControl value={gender} onChange={onGenderChange} tone={tone} />
      </FormSection>
    </div>
    <div {...(wheelTestId && testIdProps(wheelTestId))}>
      <BirthWheelPicker
        value={value}
        onChange={onChange}
        calendar={calendar}
        tone={tone}
        granularity={granularity}
      />
    </div>
  </>
)
