/*
 * Decides what a submitted name form needs: an answer alone, a save over a known record, or a
 * question before something is replaced. An untouched birth is answered at once; otherwise the
 * profile is reloaded, and the record found in it chooses between the two guards. Both guards lead
 * to the same save, which stores the subject and then advances the ritual. The dialogs returned
 * here must be rendered, or the guards can't ask.
 */
import { quietApiClient } from '@/api/apiClient.ts'
import { notifier } from '@/platform/notifier.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject } from '@/shared/Subject.ts'
import { reloadProfileMe, useUpdateProfileIdentity } from '@/state/hooks/profileHooks.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import { findSubjectById } from '../../kit/subjects/findSubjectById.ts'
import { findBirthOnRecord, type SubjectOnRecord } from '../../kit/subjects/findSubjectOnRecord.ts'
import { useReplaceGuard } from '../../kit/subjects/useReplaceGuard.tsx'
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
  const reportGuard = useRitualReportGuard()
  // Neither a known subject nor the user: only then is a record looked for by name.
  const isNew = !request.subjectId && !request.forSelf
  const replaceGuard = useReplaceGuard(isNew)

  // Shared by both guards, each of which may hand in a changed body. The user's own name is noted
  // here too, so it doesn't depend on which guard was passed.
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
    // The request may be older than the record, for instance when another phone has saved a birth
    // since. The comparisons below need the present state.
    const people = await reloadProfileMe()
    // The form started from a birth on record and has changed it or the gender, so the guard gets
    // the record as it stands now.
    if (subjectId && request.birth) {
      const current = forSelf ? people.self : findSubjectById(subjectId, people.self, people.contacts)
      return reportGuard.submit(body, changed => save({ target, body: changed }), current)
    }
    // When the record already says the same, its id is enough for the answer. A contact of that
    // name with 12 May 1990, solar and male, is reused if just that was entered, and no second one
    // is made.
    const onRecord = isNew ? findNamesake(name, people) : findBirthOnRecord(target, people)
    if (onRecord && isSameBirth(onRecord.subject, form)) {
      noteOwnName(target)
      return void ritual.answer({ subjectId: onRecord.subject.id, name })
    }
    // The form knows no time of birth, so that on record is carried over: a record with 8:30 keeps
    // it when only the year changes.
    const { birthHour, birthMinute } = onRecord?.subject ?? body
    // The target of the record found overrides that of the submission, so the save goes to that
    // record. Without one, the target stays as it was.
    await replaceGuard.submit(
      { ...body, birthHour, birthMinute },
      changed => save({ target: { ...target, ...onRecord?.target }, body: changed }),
      onRecord,
    )
  }

  /** Unless this ritual has put them on record. */
  function findNamesake(name: string, { contacts }: ProfileOverview): SubjectOnRecord | null {
    // Labels have to match exactly, and the first match counts. Both a name from this ritual and a
    // name nobody has end in null.
    const subject = !ritual.ownContacts.has(name) && contacts.find(({ label }) => label === name)
    return subject ? { kind: 'contact', subject, target: { subjectId: subject.id, forSelf: false } } : null
  }

  return {
    // The lookup is wrapped so that a second tap doesn't start another while one is running. A
    // failed reload or save ends in a message.
    submit: (form: CemingForm) =>
      void lookUpOnce(() => submit(form).catch(() => notifier.toast('保存失败，请重试'))),
    isSaving: isSaving || isLookingUp,
    dialogs: (
      <>
        {reportGuard.dialog}
        {replaceGuard.dialog}
      </>
    ),
  }
}

/**
 * Hour and minute aren't compared, as the form has none. The calendar is, since the same numbers
 * mean another day in the other one.
 */
const isSameBirth = (one: Subject, { birth, gender }: CemingForm) =>
  one.birthYear === birth.y &&
  one.birthMonth === birth.m &&
  one.birthDay === birth.d &&
  one.calendar === birth.cal &&
  one.gender === gender
