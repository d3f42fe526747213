/*
 * Lays out the person form over the state and rules of `useSubjectForm`. The fields show what the
 * hook holds and report edits to it, and the button calls its `submit`, which saves, refuses or
 * opens the guardian's question. Messages about a field stand under that field, while those about
 * the whole attempt stand under the last one, close to the button.
 */
import { useEffect, useRef } from 'react'
import { scrollBehavior } from '@/pagestack/prefersStillness.ts'
import { isRelationRequired, SUBJECT_LABEL_MAX_LENGTH } from '@/shared/birth/subjectForm.ts'
import { Button } from '@/ui/Button.tsx'
import { classNames } from '@/ui/classNames.ts'
import { BirthFields } from './BirthFields.tsx'
import { FormMessages } from './FormMessages.tsx'
import { FormSection } from './FormSection.tsx'
import { GuardianConsentDialog } from './GuardianConsentDialog.tsx'
import { NameCell } from './NameCell.tsx'
import { RelationChips } from './RelationChips.tsx'
import { type SubjectFormInput, useSubjectForm } from './useSubjectForm.ts'

interface SubjectFormProps extends SubjectFormInput {
  /**
   * Gives way to a waiting text while a save runs.
   */
  submitLabel: string
  namePlaceholder?: string
  /** The caller is saving. */
  pending?: boolean
  /**
   * Besides the colours of the fields, this picks the wrapper class, the button's variant and the
   * shape of the relation chips.
   */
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
  // `input` is what remains after the props for layout are taken out, so `onSubmit` and the age
  // rules reach the hook through it.
  const subject = useSubjectForm(input)
  const { form, change, labelRefusal } = subject
  // Stays `null` when no name is asked for, hence the optional call in the effect.
  const nameField = useRef<HTMLDivElement>(null)
  // Either the caller's save or the form's own blocks the button.
  const isBusy = pending || subject.isSaving
  const isDark = tone === 'dark'
  // Decides both whether the chips are shown and which field comes last, and with it the place of
  // `lastMessages`.
  const hasRelation = isRelationRequired(input)
  // Shown once: under the relation if that is asked for, otherwise after the birth's own message.
  const lastMessages = [subject.minorMessage, subject.submitError]

  // On a small screen the button is far below the name.
  useEffect(() => {
    // `nearest` leaves the page still when the name is already in view. Each save clears the old
    // failure first, so the same refusal twice in a row scrolls twice.
    if (labelRefusal) nameField.current?.scrollIntoView({ behavior: scrollBehavior(), block: 'nearest' })
  }, [labelRefusal])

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
        <BirthFields
          value={form.value}
          onChange={subject.changeBirth}
          calendar={form.calendar}
          onCalendarChange={subject.changeCalendar}
          gender={form.gender}
          onGenderChange={gender => change({ gender })}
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
