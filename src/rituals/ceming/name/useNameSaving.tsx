import { useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { notifier } from '@/platform/notifier.ts'
import type { Subject } from '@/shared/Subject.ts'
import { reloadProfileMe, useUpdateProfileIdentity } from '@/state/hooks/profileHooks.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import { findSubjectById } from '../../kit/subjects/findSubjectById.ts'
import { ReuseSubjectConfirm } from '../../kit/subjects/ReuseSubjectConfirm.tsx'
import { useRitualReportGuard } from '../../kit/subjects/useRitualReportGuard.tsx'
import { useSubjectSaving } from '../../kit/subjects/useSubjectSaving.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import {
  buildCemingSubmission,
  type CemingForm,
  type CemingSubmission,
} from '../../payloads/buildCemingSubmission.ts'
import { type CemingNameRequest, isBirthUntouched } from '../cemingView.ts'

/** Puts the bearer of a name on record where that is needed, and answers the step with both. */
export function useNameSaving(ritual: RitualProps, request: CemingNameRequest) {
  const { saving, isSaving, saveOnce } = useSubjectSaving(ritual)
  const { mutate: updateIdentity } = useUpdateProfileIdentity(quietApiClient)
  const { isRunning: isLookingUp, run: lookUpOnce } = useOneAtATime()
  const guard = useRitualReportGuard()
  const [namesake, setNamesake] = useState<{ contact: Subject; submission: CemingSubmission } | null>(null)
  const [isAsking, setAsking] = useState(false)

  function save({ target, body }: CemingSubmission) {
    noteOwnName(target)
    return saveOnce(() => saving.saveNameThenAdvance(target, body))
  }

  /** What users have read as their own name is what they're called from now on. */
  function noteOwnName({ forSelf, name }: CemingSubmission['target']) {
    if (forSelf) updateIdentity({ displayName: name })
  }

  async function submit(form: CemingForm) {
    const submission = buildCemingSubmission(ritual.snapshot, form)
    if (!submission) return notifier.toast('请先填名字')
    const { target, body } = submission
    const { name, subjectId, forSelf } = target
    // The form knows no hour of birth: saving a record that is right would put a wrong one into it.
    if (form.gender === request.gender && isBirthUntouched(request, form.birth)) {
      noteOwnName(target)
      return void ritual.answer({ subjectId, name })
    }
    const { self, contacts } = await reloadProfileMe()
    const isNew = !subjectId && !forSelf && !ritual.ownContacts.has(name)
    const contact = isNew && contacts.find(({ label }) => label === name)
    if (!contact) {
      const current = forSelf ? self : findSubjectById(subjectId, self, contacts)
      return guard.submit(body, changed => save({ target, body: changed }), current)
    }
    if (isSameBirth(contact, form)) return void ritual.answer({ subjectId: contact.id, name })
    setNamesake({ contact, submission })
    setAsking(true)
  }

  function handleSamePerson() {
    setAsking(false)
    if (!namesake) return
    const { contact, submission } = namesake
    const { birthHour, birthMinute } = contact
    void save({
      target: { ...submission.target, subjectId: contact.id },
      body: { ...submission.body, birthHour, birthMinute },
    })
  }

  return {
    submit: (form: CemingForm) =>
      void lookUpOnce(() => submit(form).catch(() => notifier.toast('保存失败，请重试'))),
    isSaving: isSaving || isLookingUp,
    dialogs: (
      <>
        {guard.dialog}
        {namesake && (
          <ReuseSubjectConfirm
            visible={isAsking}
            kind="contact"
            label={namesake.contact.label}
            onCancel={() => setAsking(false)}
            onConfirm={handleSamePerson}
          />
        )}
      </>
    ),
  }
}

const isSameBirth = (one: Subject, { birth, gender }: CemingForm) =>
  one.birthYear === birth.y &&
  one.birthMonth === birth.m &&
  one.birthDay === birth.d &&
  one.calendar === birth.cal &&
  one.gender === gender
