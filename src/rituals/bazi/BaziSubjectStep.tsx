/*
 * Lets the user choose whose chart is cast, either from a list of people or by entering a new
 * contact. `isAdding` decides which of the two is on screen. The list joins the candidates that
 * came with the step to the contacts that are fetched again whenever the list is shown. A picked
 * person goes straight to `answer`, while a new contact goes through `saveOnce`, which wraps
 * saving and picking in one action.
 */
import { useEffect, useState } from 'react'
import { SubjectForm } from '@/account/subjects/SubjectForm.tsx'
import { hasBirth } from '@/shared/birth/BirthValue.ts'
import type { Subject } from '@/shared/Subject.ts'
import { useContactSubjects, useSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { RitualTitledPanel } from '../kit/RitualTitledPanel.tsx'
import { useSubjectSaving } from '../kit/subjects/useSubjectSaving.ts'
import { useRitualStepBack } from '../kit/useRitualStepBack.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { pickedSubjectAnswer } from '../payloads/ritualAnswers.ts'
import type { RitualCandidate } from '../payloads/ritualCandidates.ts'
import { RitualSubjectPicker } from './RitualSubjectPicker.tsx'

interface BaziSubjectStepProps {
  ritual: RitualProps
  candidates: readonly RitualCandidate[]
}

/** Whose chart it will be: somebody on record, or a new person. */
export function BaziSubjectStep({ ritual, candidates }: BaziSubjectStepProps) {
  const { answer, isAdvancing } = ritual
  const { data: self } = useSelfSubject()
  const { data: contacts, refetch } = useContactSubjects()
  const [isAdding, setAdding] = useState(false)
  /** As the server has them since the list has opened: from before, some may have been deleted on another phone. */
  const [contactsNow, setContactsNow] = useState<readonly Subject[]>([])

  // Runs on mount and again on each return from the form. With `throwOnError` a failed fetch
  // rejects and leaves `contactsNow` as it was; without it the promise would resolve with the
  // cached data, and old contacts would pass for current ones.
  useEffect(() => {
    if (isAdding) return
    // Where the contacts were loaded a while ago, they are on their way already.
    refetch({ throwOnError: true, cancelRefetch: false }).then(
      ({ data = [] }) => setContactsNow(data),
      () => {},
    )
  }, [isAdding, refetch])

  if (isAdding) {
    // The empty array makes `flatMap` drop everybody who is not a contact: a self row and a
    // contact 妈妈 give just ['妈妈'].
    const takenLabels = candidates.flatMap(({ kind, label }) => (kind === 'contact' ? label : []))
    return <NewContactForm ritual={ritual} takenLabels={takenLabels} onBack={() => setAdding(false)} />
  }
  // Whose name the form finds taken has to be among them.
  const newContacts = contactsNow.filter(({ id }) => candidates.every(candidate => candidate.id !== id))
  // The step's own candidates come first, and a fetched contact is added only if its id is not
  // among them, so nobody is listed twice.
  return (
    <RitualSubjectPicker
      candidates={[...candidates, ...newContacts.map(asCandidate)]}
      selfSubject={self ?? null}
      contactSubjects={contacts}
      pending={isAdvancing}
      onPick={candidate => void answer(pickedSubjectAnswer(candidate))}
      onAddNew={() => setAdding(true)}
    />
  )
}

/**
 * Brings a fetched contact into the shape of the step's candidates, so that the picker and the
 * answer treat both alike.
 */
const asCandidate = (contact: Subject): RitualCandidate => ({
  id: contact.id,
  label: contact.label,
  kind: 'contact',
  hasBirth: hasBirth(contact),
})

interface NewContactFormProps {
  ritual: RitualProps
  takenLabels: readonly string[]
  onBack: () => void
}

function NewContactForm({ ritual, takenLabels, onBack }: NewContactFormProps) {
  const { saving, isSaving, saveOnce } = useSubjectSaving(ritual)
  // Stepping back is ignored during a save, so the form stays in place until the save has ended.
  useRitualStepBack(() => {
    if (!isSaving) onBack()
  })
  return (
    <RitualTitledPanel title="添一位亲友">
      <SubjectForm
        tone="dark"
        requireLabel
        takenLabels={takenLabels}
        submitLabel="就照这个排盘"
        pending={isSaving}
        minorGate
        guardianConsentMode
        onSubmit={body => saveOnce(() => saving.addContactThenPick(body))}
      />
    </RitualTitledPanel>
  )
}
