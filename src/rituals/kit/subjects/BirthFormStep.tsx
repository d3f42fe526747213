import { useState } from 'react'
import { changesBirthChart } from '@/account/profile/birthEdits.ts'
import { SubjectForm } from '@/account/subjects/SubjectForm.tsx'
import type { SubjectBody } from '@/shared/Subject.ts'
import { reloadProfileMe } from '@/state/hooks/profileHooks.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import type { BirthFormRequest } from '../../payloads/ritualStepPayloads.ts'
import { RitualTitledPanel } from '../RitualTitledPanel.tsx'
import { findSubjectOnRecord, type SubjectOnRecord } from './findSubjectOnRecord.ts'
import { ReuseSubjectConfirm } from './ReuseSubjectConfirm.tsx'
import { useSubjectSaving } from './useSubjectSaving.ts'

interface BirthFormStepProps {
  ritual: RitualProps
  request: BirthFormRequest
  /** For somebody whose name is known. */
  title: string
  submitLabel: string
}

/** Asks for the birth of the person whom the ritual is about, and for their name if nobody said it. */
export function BirthFormStep({ ritual, request, title, submitLabel }: BirthFormStepProps) {
  const { needsLabel = false, forSelf, prefill, pendingGender } = request
  const { saving, isSaving, saveOnce } = useSubjectSaving(ritual)
  const [overwrite, setOverwrite] = useState<{ onRecord: SubjectOnRecord; body: SubjectBody } | null>(null)
  const [isAsking, setAsking] = useState(false)

  async function handleSubmit(body: SubjectBody) {
    const label = needsLabel ? (body.label?.trim() ?? '') : ''
    const isNamedHere = label !== '' && !ritual.ownContacts.has(label)
    const onRecord = isNamedHere ? findSubjectOnRecord(label, await reloadProfileMe()) : null
    // After a lost answer the birth may be on record already, and nothing is replaced.
    if (onRecord && changesBirthChart(body, onRecord.subject)) {
      setOverwrite({ onRecord, body })
      setAsking(true)
      return
    }
    await saveOnce(() => saving.saveBirthThenAdvance(onRecord?.target ?? request, body))
  }

  function handleOverwrite() {
    setAsking(false)
    if (overwrite) {
      void saveOnce(() => saving.saveBirthThenAdvance(overwrite.onRecord.target, overwrite.body))
    }
  }

  return (
    <>
      <RitualTitledPanel title={needsLabel ? '这是给谁算' : title}>
        <SubjectForm
          tone="dark"
          requireLabel={needsLabel}
          allowSelfLabel={needsLabel}
          prefill={prefill}
          initialGender={pendingGender}
          submitLabel={submitLabel}
          pending={isSaving}
          minorGate
          guardianConsentMode={!forSelf}
          onSubmit={handleSubmit}
        />
      </RitualTitledPanel>
      {overwrite && (
        <ReuseSubjectConfirm
          visible={isAsking}
          kind={overwrite.onRecord.kind}
          label={overwrite.onRecord.subject.label}
          onCancel={() => setAsking(false)}
          onConfirm={handleOverwrite}
        />
      )}
    </>
  )
}
