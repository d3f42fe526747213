/*
 * Shows the form for a name, a birth date and a gender, and hands them on once they are complete.
 * The name is sifted by useNameField and the birth is kept by useBirthFields; both start from the
 * request. Submitting goes through handleSubmit, which either calls submit at once or opens the
 * guardian dialog, whose confirmation calls submit with the consent. Saving is left to onSubmit.
 */
import { useState } from 'react'
import { BirthFields } from '@/account/subjects/BirthFields.tsx'
import { FormMessages } from '@/account/subjects/FormMessages.tsx'
import { GuardianConsentDialog } from '@/account/subjects/GuardianConsentDialog.tsx'
import { DEFAULT_BIRTH_CALENDAR } from '@/shared/birth/BirthValue.ts'
import { MINOR_BLOCKED_TEXT, MINOR_CONSENT_TEXT } from '@/shared/birth/birthDate.ts'
import { Button } from '@/ui/Button.tsx'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { RitualTitledPanel } from '../../kit/RitualTitledPanel.tsx'
import { useBirthFields } from '../../kit/subjects/useBirthFields.ts'
import type { CemingForm } from '../../payloads/buildCemingSubmission.ts'
import { type CemingNameRequest, isBirthUntouched } from '../cemingView.ts'
import { countNameLetters, isValidCemingName, NAME_MIN_LETTERS } from './cemingName.ts'
import { useNameField } from './useNameField.ts'

interface CemingNameFormProps {
  request: CemingNameRequest
  pending: boolean
  onSubmit: (form: CemingForm) => void
}

/** The name to be read, and the birth of whoever bears it. */
export function CemingNameForm({ request, pending, onSubmit }: CemingNameFormProps) {
  const { forSelf, birth: given } = request
  const { name, composing, field } = useNameField(request.name)
  // NaN marks a part of the date that isn't known yet. The form asks for nothing finer than the
  // day, so hour 0 and the empty minute only complete the value; submit passes on neither.
  const { birth, fields, message, isDate, isMinor } = useBirthFields({
    value: {
      birthYear: given?.y ?? Number.NaN,
      birthMonth: given?.m ?? Number.NaN,
      birthDay: given?.d ?? Number.NaN,
      birthHour: 0,
      birthMinute: null,
    },
    calendar: given?.cal ?? DEFAULT_BIRTH_CALENDAR,
    gender: request.gender ?? null,
  })
  // Open only between the tap on the button and the guardian's decision.
  const [isConsentOpen, setConsentOpen] = useState(false)
  const { value, calendar, gender } = birth
  const { birthYear: y, birthMonth: m, birthDay: d } = value
  // Minors can't have their own name read, and no consent changes that. For someone else who is a
  // minor, the way leads through the dialog.
  const isRefused = forSelf && isMinor
  // All of these must hold before the button works: the name passes the rules for names, the date
  // exists, a gender is chosen and the user isn't refused.
  const canSubmit = isValidCemingName(name) && isDate && gender !== null && !isRefused

  // Called without an argument when no consent is needed; the submitted form then has no
  // guardianConsent key at all. The dialog is closed in both cases.
  function submit(consent?: { guardianConsent: true }) {
    setConsentOpen(false)
    // The button is disabled without a gender, but the type still allows null here, and CemingForm
    // doesn't.
    if (gender) onSubmit({ name, birth: { y, m, d, cal: calendar }, gender, ...consent })
  }

  // A minor's birth that is on record and unchanged goes straight through. If the record says 1
  // March 2015 and the form now says 2 March, the dialog opens first.
  function handleSubmit() {
    // Until the input method has finished, the name is raw text that hasn't been sifted. The ref
    // tells the state at this moment, not that of the last render.
    if (composing.current) return
    // A guardian has agreed to a birth on record before.
    if (isMinor && !isBirthUntouched(request, { y, m, d, cal: calendar })) setConsentOpen(true)
    else submit()
  }

  return (
    <>
      <RitualTitledPanel
        eyebrow="名字解读"
        title="解名"
        subtitle="写下名字，报上生辰与性别"
        testId="ceming-name-form"
      >
        <div className="tv-subject-dark">
          <div className="mb-8 flex items-baseline justify-between font-ui text-ink-faint text-xs tracking-wide">
            <span>名字</span>
            <span
              className={classNames(
                'transition-colors',
                countNameLetters(name) < NAME_MIN_LETTERS ? 'text-cinnabar' : 'opacity-60',
              )}
            >
              中文 / 外文名 · 至少 2 字
            </span>
          </div>
          <input
            {...field}
            type="text"
            placeholder="写下要测的名字 · 如 陈思远"
            enterKeyHint="done"
            autoComplete="off"
            className="tv-namecell tv-ceming-name-input mb-22 h-54 w-full rounded-field border border-hair bg-paper px-14 font-brush text-23 text-ink tracking-[0.06em] placeholder:font-body placeholder:text-15 placeholder:tracking-normal"
            {...testIdProps('ceming-name-input')}
          />
          <BirthFields {...fields} tone="dark" granularity="day" wheelTestId="ceming-birth-wheel" />
          <FormMessages of={[message]}>
            {isMinor &&
              (forSelf ? (
                <p {...testIdProps('ceming-name-minor-block')}>{MINOR_BLOCKED_TEXT}</p>
              ) : (
                <p className="text-amber-warm" {...testIdProps('ceming-name-consent-hint')}>
                  {MINOR_CONSENT_TEXT}
                </p>
              ))}
          </FormMessages>
          <Button
            variant="immersive"
            className="mt-8 w-full"
            disabled={pending || !canSubmit}
            onClick={handleSubmit}
            {...testIdProps('ceming-name-submit')}
          >
            {pending ? '稍等…' : '确定'}
          </Button>
        </div>
      </RitualTitledPanel>
      {/* Its card is light on a dark screen too. */}
      <GuardianConsentDialog
        visible={isConsentOpen}
        onConfirm={() => submit({ guardianConsent: true })}
        onDismiss={() => setConsentOpen(false)}
      />
    </>
  )
}
