import { useEffect, useRef } from 'react'
import { CALENDAR_OPTIONS, isRelationRequired, SUBJECT_LABEL_MAX_LENGTH } from '@/shared/birth/subjectForm.ts'
import { Button } from '@/ui/Button.tsx'
import { classNames } from '@/ui/classNames.ts'
import { cellInputClass } from '@/ui/classRecipes.ts'
import { GenderSegmentedControl } from '@/ui/GenderSegmentedControl.tsx'
import { SegmentedControl } from '@/ui/SegmentedControl.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useFieldText } from '@/ui/useFieldText.ts'
import { BirthWheelPicker } from '@/ui/wheel/BirthWheelPicker.tsx'
import { FormMessages } from './FormMessages.tsx'
import { FormSection } from './FormSection.tsx'
import { GuardianConsentDialog } from './GuardianConsentDialog.tsx'
import { RelationChips } from './RelationChips.tsx'
import { type SubjectFormInput, useSubjectForm } from './useSubjectForm.ts'
import './subjectForm.css'

interface SubjectFormProps extends SubjectFormInput {
  submitLabel: string
  namePlaceholder?: string
  /** The caller is saving. */
  pending?: boolean
  tone?: 'light' | 'dark'
}

/** Who a person is and when they were born. Its first state comes from the inputs; later changes to them don't. */
export function SubjectForm({
  submitLabel,
  namePlaceholder = '如：母亲 / 阿哲 / 王姐',
  pending = false,
  tone = 'light',
  ...input
}: SubjectFormProps) {
  const subject = useSubjectForm(input)
  const { form, change, submitError } = subject
  const nameField = useRef<HTMLDivElement>(null)
  const isBusy = pending || subject.isSaving
  const isDark = tone === 'dark'
  const hasRelation = isRelationRequired(input)
  const lastMessages = [subject.minorMessage, !input.requireLabel && submitError]

  // On a small screen the button is far below the line that tells why nothing was saved.
  useEffect(() => {
    if (submitError) nameField.current?.scrollIntoView({ behavior: 'smooth', block: 'nearest' })
  }, [submitError])

  return (
    <>
      <div className={classNames(isDark && 'tv-subject-dark')}>
        {input.requireLabel && (
          <div ref={nameField} className="scroll-mt-16">
            <FormSection caption="称呼">
              <NameCell
                value={form.label}
                onInput={subject.changeLabel}
                maxLength={SUBJECT_LABEL_MAX_LENGTH}
                placeholder={namePlaceholder}
                emphasis={Boolean(subject.labelMessage)}
                testId="subject-form.label"
              />
            </FormSection>
            <FormMessages of={[subject.labelMessage]} />
          </div>
        )}
        <div className="mb-22 flex gap-12">
          <FormSection caption="历法" className="flex-1">
            <SegmentedControl
              options={CALENDAR_OPTIONS}
              value={form.calendar}
              onChange={subject.changeCalendar}
              tone={tone}
            />
          </FormSection>
          <FormSection caption="性别" className="flex-1">
            <GenderSegmentedControl value={form.gender} onChange={gender => change({ gender })} tone={tone} />
          </FormSection>
        </div>
        <BirthWheelPicker
          value={form.value}
          onChange={subject.changeBirth}
          calendar={form.calendar}
          tone={tone}
        />
        <FormMessages of={[subject.birthMessage, ...(hasRelation ? [] : lastMessages)]} />
        {hasRelation && (
          <>
            <FormSection caption="关系">
              <RelationChips
                value={form.relation}
                onChange={relation => change({ relation })}
                isRound={isDark}
              />
            </FormSection>
            <FormMessages of={lastMessages} />
          </>
        )}
        <Button
          variant={isDark ? 'immersive' : 'primary'}
          className="mt-8 w-full"
          disabled={isBusy || !subject.canSubmit}
          onClick={subject.submit}
          data-testid="subject-form.submit"
        >
          {isBusy ? '稍等…' : submitLabel}
        </Button>
      </div>
      {/* Its card is light on a dark screen too. */}
      <GuardianConsentDialog
        visible={subject.isConsentOpen}
        onConfirm={subject.confirmConsent}
        onDismiss={subject.dismissConsent}
      />
    </>
  )
}

interface NameCellProps {
  value: string
  onInput: (text: string) => void
  /** In code points. */
  maxLength: number
  placeholder: string
  emphasis: boolean
  testId: string
}

/** A name, in a cell that looks like its neighbours in a form. */
function NameCell({ placeholder, emphasis, testId, ...text }: NameCellProps) {
  return (
    <input
      {...useFieldText<HTMLInputElement>(text)}
      type="text"
      placeholder={placeholder}
      enterKeyHint="done"
      className={cellInputClass({ align: 'left', emphasis })}
      {...testIdProps(testId)}
    />
  )
}
