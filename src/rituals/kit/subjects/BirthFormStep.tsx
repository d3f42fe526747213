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
    if (needsLabel) {
      const isOwn = ritual.ownContacts.has(typedLabel)
      const onRecord = isOwn ? null : findSubjectOnRecord(typedLabel, await reloadProfileMe())
      return [onRecord?.target ?? request, onRecord]
    }
    if (subjectId === '' && !forSelf) return findNewPerson()
    const isAboutKnownBirth = subjectId !== '' && prefill !== undefined
    return [request, isAboutKnownBirth ? null : findBirthOnRecord(request, await reloadProfileMe())]
  }

  /** The user may have put them on record since the ritual began. No two contacts share a name. */
  async function findNewPerson(): ReturnType<typeof findPerson> {
    const label = pendingLabel.trim()
    // Where nobody can say, they are added: the server refuses a name that is taken.
    const people = ritual.ownContacts.has(label) ? null : await reloadProfileMe().catch(() => null)
    const contact = people?.contacts.find(one => one.label === label)
    if (!people || !contact) return [request, null]
    const target = { subjectId: contact.id, forSelf: false }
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
