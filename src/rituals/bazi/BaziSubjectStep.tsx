import { useState } from 'react'
import { SubjectForm } from '@/account/subjects/SubjectForm.tsx'
import { pickedSubjectAnswer } from '@/chat/engine/ritual/ritualAnswers.ts'
import { useContactSubjects, useSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { RitualTitledPanel } from '../kit/RitualTitledPanel.tsx'
import { useSubjectSaving } from '../kit/subjects/useSubjectSaving.ts'
import { useRitualStepBack } from '../kit/useRitualStepBack.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { parseRitualCandidates, type RitualCandidate } from '../payloads/ritualCandidates.ts'
import { RitualSubjectPicker } from './RitualSubjectPicker.tsx'

/** Whose chart it will be: somebody on record, or a new person. */
export function BaziSubjectStep({ ritual }: { ritual: RitualProps }) {
  const { answer, isAdvancing, snapshot } = ritual
  const { data: self } = useSelfSubject()
  const { data: contacts } = useContactSubjects()
  const [isAdding, setAdding] = useState(false)
  const candidates = parseRitualCandidates(
    snapshot.current.kind === 'interactive' ? snapshot.current.payload : null,
  )

  if (isAdding) {
    const takenLabels = candidates.flatMap(({ kind, label }) => (kind === 'contact' ? label : []))
    return <NewContactForm ritual={ritual} takenLabels={takenLabels} onBack={() => setAdding(false)} />
  }
  return (
    <RitualSubjectPicker
      candidates={candidates}
      selfSubject={self ?? null}
      contactSubjects={contacts}
      pending={isAdvancing}
      onPick={(candidate: RitualCandidate) => void answer(pickedSubjectAnswer(candidate))}
      onAddNew={() => setAdding(true)}
    />
  )
}

interface NewContactFormProps {
  ritual: RitualProps
  takenLabels: readonly string[]
  onBack: () => void
}

function NewContactForm({ ritual, takenLabels, onBack }: NewContactFormProps) {
  const { saving, isSaving, saveOnce } = useSubjectSaving(ritual)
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
