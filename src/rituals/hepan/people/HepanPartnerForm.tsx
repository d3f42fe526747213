/*
 * Asks for the name, birth and gender of one side of a match, puts them on record and moves the
 * ritual on. A submit first passes the age check, then one of two guards: the report guard where a
 * stored subject was handed in, the replace guard otherwise. The guards decide whether the save
 * goes ahead, and their dialogs are rendered beside the panel. Two locks keep it single: one
 * around looking up and guarding, one around the saving itself.
 */
import { useState } from 'react'
import { BirthFields } from '@/account/subjects/BirthFields.tsx'
import { FormMessages } from '@/account/subjects/FormMessages.tsx'
import { FormSection } from '@/account/subjects/FormSection.tsx'
import { NameCell } from '@/account/subjects/NameCell.tsx'
import { notifier } from '@/platform/notifier.ts'
import { missingBirthParts } from '@/shared/birth/BirthValue.ts'
import { findReservedLabelError } from '@/shared/birth/subjectForm.ts'
import { subjectFormFromSubject } from '@/shared/birth/subjectFormStart.ts'
import type { HepanRelation } from '@/shared/hepanRelations.ts'
import { isGender, type Subject, type SubjectBody } from '@/shared/Subject.ts'
import { reloadProfileMe } from '@/state/hooks/profileHooks.ts'
import { useContactSubjects } from '@/state/hooks/subjectHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import { RitualTitledPanel } from '../../kit/RitualTitledPanel.tsx'
import { findBirthOnRecord } from '../../kit/subjects/findSubjectOnRecord.ts'
import { useBirthFields } from '../../kit/subjects/useBirthFields.ts'
import { useReplaceGuard } from '../../kit/subjects/useReplaceGuard.tsx'
import { useRitualReportGuard } from '../../kit/subjects/useRitualReportGuard.tsx'
import { useSubjectSaving } from '../../kit/subjects/useSubjectSaving.ts'
import { useRitualStepBack } from '../../kit/useRitualStepBack.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import type { RitualCandidate } from '../../payloads/ritualCandidates.ts'
import { hepanPickAnswer } from '../hepanAnswers.ts'

const LABEL_MAX_LENGTH = 32
const EXAMPLES: Readonly<Record<HepanRelation, string>> = { romance: '青禾', partner: '老周', friend: '阿泽' }

interface HepanPartnerFormProps {
  ritual: RitualProps
  relation: HepanRelation
  /** Whose birth is missing or wrong; nobody for a new person. */
  person?: Pick<RitualCandidate, 'id' | 'kind' | 'label'>
  /** What is on record about them. */
  stored?: Subject
  /** To the list of people, where there is one. */
  onBack?: () => void
}

/** For somebody whose data is on record, but not right. */
export function HepanPartnerEdit(props: HepanPartnerFormProps) {
  const contacts = useContactSubjects()
  // The form keeps the record it was first rendered with, so it must not mount before the contacts
  // are there; it would start out empty and stay so.
  if (!contacts.data) return <LoadState of={[contacts]} />
  // If the person isn't among the contacts, stored is undefined and the form takes the path
  // without a record.
  return <HepanPartnerForm {...props} stored={contacts.data.find(({ id }) => id === props.person?.id)} />
}

/** What a match needs to know of somebody: it can't do without the hour. */
export function HepanPartnerForm({ ritual, relation, person, stored, onBack }: HepanPartnerFormProps) {
  const { saving, isSaving, saveOnce } = useSubjectSaving(ritual)
  const { isRunning: isLookingUp, run: lookUpOnce } = useOneAtATime()
  // False for a new person too, who is then treated as somebody else.
  const isSelf = person?.kind === 'self'
  const target = { subjectId: person?.id ?? '', forSelf: isSelf }
  // Users who read TA here would write the other one's birth into their own record.
  const whose = isSelf ? '你的' : 'TA 的'
  // The name of a contact can't be changed here, as its cell is disabled; that of the user or of a
  // new person can.
  const [label, setLabel] = useState(person?.label ?? '')
  // The list may be loaded anew while the form is open, which keeps what it began with.
  const [opened] = useState(stored)
  // The gender is set only if the record holds a valid one. Otherwise it is null, and the button
  // stays disabled until the user has chosen.
  const { birth, fields, message, isDate, isMinor } = useBirthFields({
    ...subjectFormFromSubject(opened ?? null),
    gender: isGender(opened?.gender) ? opened.gender : null,
  })
  const reportGuard = useRitualReportGuard()
  const replaceGuard = useReplaceGuard(false)
  // The birth value that was refused, kept as the object itself. The message shows while the
  // fields still hold that same object, so it goes as soon as another value takes its place.
  const [refused, setRefused] = useState<object>()
  const { value, calendar, gender } = birth
  // Shown only once a day is chosen, so that an untouched form doesn't complain. isFinite and not
  // truthiness: hour 0 is a real hour.
  const isHourMissing = Number.isFinite(value.birthDay) && !Number.isFinite(value.birthHour)
  // Any of the three blocks the button as well as the way back.
  const pending = isSaving || isLookingUp || ritual.isAdvancing
  // Reserved names are checked for new people only; somebody on record keeps the name they have.
  const nameError = !person && findReservedLabelError(label)
  const canSubmit =
    label.trim() !== '' && !nameError && isDate && missingBirthParts(value).length === 0 && gender !== null

  // Null where there is no list to go back to. While something is pending the handler is there but
  // does nothing, so the form can't vanish in the middle of a save.
  useRitualStepBack(onBack ? () => !pending && onBack() : null)

  async function save(body: SubjectBody) {
    const name = label.trim()
    // Called with the id that saving yields, since a new person has none before that.
    const resultFor = (subjectId: string) => hepanPickAnswer(subjectId, name, isSelf)
    const { isTaken } = await saving.savePartnerThenAdvance(
      { ...target, pendingLabel: name },
      body,
      resultFor,
      opened,
    )
    // They're in the list.
    if (isTaken) onBack?.()
  }

  function handleSubmit() {
    // The age is checked at submit and not in canSubmit: the button stays usable and the user gets
    // to read why it was refused.
    if (isMinor) setRefused(value)
    else if (gender) {
      // canSubmit has already ruled out null; the check is what narrows the type for the body.
      const body = { ...value, label: label.trim(), calendar, gender }
      // The lock covers the reload of the profile and the guards, so a second tap meanwhile starts
      // nothing. Whatever throws on the way ends in the one toast.
      void lookUpOnce(() => submit(body).catch(() => notifier.toast('记下失败，请重试')))
    }
  }

  async function submit(body: SubjectBody) {
    // Takes the body from the guard instead of closing over the first one, so what is saved is
    // what the guard passes on.
    const saveAlone = (changed: SubjectBody) => saveOnce(() => save(changed))
    if (opened) return reportGuard.submit(body, saveAlone, opened)
    // Somebody known may have a birth on record that wasn't handed in, so the profile is loaded
    // afresh to look for it. A new person has nothing to replace and needs no request.
    const onRecord = person ? findBirthOnRecord(target, await reloadProfileMe()) : null
    await replaceGuard.submit(body, saveAlone, onRecord)
  }

  return (
    <>
      <RitualTitledPanel
        eyebrow="合 盘"
        title={isSelf ? '报上你的三样' : '报上 TA 的三样'}
        subtitle="称呼、生辰、性别 —— 时辰也要选上"
        testId="hepan-partner-form"
      >
        <div className="tv-subject-dark">
          <FormSection caption={`${whose}称呼`}>
            <NameCell
              value={label}
              onInput={setLabel}
              maxLength={LABEL_MAX_LENGTH}
              placeholder={`${whose}称呼 · 如 ${EXAMPLES[relation]}`}
              emphasis={Boolean(nameError)}
              disabled={person?.kind === 'contact'}
              testId="hepan-partner-form.label"
            />
          </FormSection>
          <FormMessages of={[nameError]} />
          <BirthFields {...fields} tone="dark" wheelTestId="hepan-birth-wheel" />
          <FormMessages
            of={[
              message,
              refused === value && '暂不支持为未满 14 岁者建档',
              isHourMissing && '合盘需要时辰，请把时辰也选上',
            ]}
          />
          <Button
            variant="immersive"
            className="mt-8 w-full"
            disabled={pending || !canSubmit}
            onClick={handleSubmit}
            {...testIdProps('hepan-partner-form.submit')}
          >
            {pending ? '稍等…' : '记下 · 核对两盘'}
          </Button>
        </div>
      </RitualTitledPanel>
      {reportGuard.dialog}
      {replaceGuard.dialog}
    </>
  )
}
