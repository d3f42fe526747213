import { SubjectForm } from '@/account/subjects/SubjectForm.tsx'
import type { SubjectBody } from '@/shared/Subject.ts'
import { reloadProfileMe } from '@/state/hooks/profileHooks.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import type { BirthFormRequest } from '../../payloads/ritualStepPayloads.ts'
import { RitualTitledPanel } from '../RitualTitledPanel.tsx'
import { findBirthOnRecord, findSubjectOnRecord } from './findSubjectOnRecord.ts'
import { useReplaceGuard } from './useReplaceGuard.tsx'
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
  const { subjectId, needsLabel = false, forSelf, prefill, pendingGender } = request
  const { saving, isSaving, saveOnce } = useSubjectSaving(ritual)
  const guard = useReplaceGuard(needsLabel)

  /** Nobody, where the form began with the birth on record or is about a new person. */
  async function findReplaced(label: string) {
    if (needsLabel) {
      return ritual.ownContacts.has(label) ? null : findSubjectOnRecord(label, await reloadProfileMe())
    }
    const isAboutKnownBirth = subjectId !== '' && prefill !== undefined
    const isAboutNewPerson = subjectId === '' && !forSelf
    return isAboutKnownBirth || isAboutNewPerson ? null : findBirthOnRecord(request, await reloadProfileMe())
  }

  async function handleSubmit(body: SubjectBody) {
    const onRecord = await findReplaced(body.label?.trim() ?? '')
    const target = onRecord?.target ?? request
    await guard.submit(
      body,
      changed => saveOnce(() => saving.saveBirthThenAdvance(target, changed)),
      onRecord,
    )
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
      {guard.dialog}
    </>
  )
}
