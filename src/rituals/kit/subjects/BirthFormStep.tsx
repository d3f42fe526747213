import { SubjectForm } from '@/account/subjects/SubjectForm.tsx'
import type { SubjectBody } from '@/shared/Subject.ts'
import { reloadProfileMe } from '@/state/hooks/profileHooks.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import type { BirthFormRequest } from '../../payloads/ritualStepPayloads.ts'
import { RitualTitledPanel } from '../RitualTitledPanel.tsx'
import { findBirthOnRecord, findSubjectOnRecord, type SubjectOnRecord } from './findSubjectOnRecord.ts'
import type { SubjectSaveTarget } from './resolveSubjectSaveTarget.ts'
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
  const { subjectId, pendingLabel = '', needsLabel = false, forSelf, prefill, pendingGender } = request
  const { saving, isSaving, saveOnce } = useSubjectSaving(ritual)
  const guard = useReplaceGuard(needsLabel)

  /** Whom the form is about, and the birth on record that it would replace. */
  async function findPerson(typedLabel: string): Promise<[SubjectSaveTarget, SubjectOnRecord | null]> {
    const isAboutKnownBirth = !needsLabel && subjectId !== '' && prefill !== undefined
    const newLabel = subjectId || forSelf ? '' : pendingLabel.trim()
    const label = needsLabel ? typedLabel : newLabel
    if (isAboutKnownBirth || ritual.ownContacts.has(label)) return [request, null]
    const people = await reloadProfileMe()
    if (needsLabel) {
      const onRecord = findSubjectOnRecord(label, people)
      return [onRecord?.target ?? request, onRecord]
    }
    // The user may have put them on record since the ritual began. No two contacts share a name.
    const contact = label && people.contacts.find(one => one.label === label)
    const target = contact ? { subjectId: contact.id, forSelf: false } : request
    return [target, findBirthOnRecord(target, people)]
  }

  async function handleSubmit(body: SubjectBody) {
    const [target, onRecord] = await findPerson(body.label?.trim() ?? '')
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
