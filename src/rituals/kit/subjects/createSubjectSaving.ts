import { profileBirthErrorMessage } from '@/shared/birth/subjectErrors.ts'
import { isSelfLabel } from '@/shared/birth/subjectLabels.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { Subject, SubjectBody } from '@/shared/Subject.ts'
import { newSubjectAnswer, subjectIdAnswer } from '../../payloads/ritualAnswers.ts'
import {
  resolveSubjectSaveTarget,
  type SubjectSavePlan,
  type SubjectSaveTarget,
} from './resolveSubjectSaveTarget.ts'

interface SubjectSavingNeeds {
  /** With `opened`, only what differs from it counts: the rest may be older than the record. */
  update(id: string, body: SubjectBody, opened?: SubjectBody): Promise<unknown>
  upsertSelf(body: SubjectBody): Promise<Subject>
  createContact(body: SubjectBody): Promise<Subject>
  /** Answers the step that the form belongs to; fails when the server doesn't take it. */
  answer(result: object): Promise<unknown>
  toast(text: string): void
  /** Contacts that forms of this ritual have put on record, by label. */
  ownContacts: Map<string, string>
}

interface Saving {
  plan: SubjectSavePlan
  body: SubjectBody
  /** The person as the form began with them. */
  opened?: SubjectBody
  /** The step's answer, once the person is on record. */
  resultFor(subjectId: string): object
  words: '保存' | '记下'
  takenText(label: string): string
}

const subjectTakenAsContactText = (label: string) => `「${label}」已有档案，请从选人页选择`
const subjectTakenRenameText = (label: string) => `「${label}」已有档案，换个称呼再试`

/** 我 only tells whom the user means: an empty name leaves the one on record. */
const withoutSelfWord = (body: SubjectBody) => (isSelfLabel(body.label ?? '') ? { ...body, label: '' } : body)

type KnownTarget = Omit<SubjectSaveTarget, 'needsLabel'>

/** A form's way to put somebody on record first and tell the ritual then. It says itself what went wrong. */
export function createSubjectSaving(needs: SubjectSavingNeeds) {
  const { update, upsertSelf, createContact, answer, toast, ownContacts } = needs
  /** Put on record by this form, whose answer then got lost: the next try is about the same person. */
  let savedContactId: string | undefined

  async function save({ plan, body, opened }: Saving): Promise<string> {
    switch (plan.kind) {
      case 'update':
        await update(plan.subjectId, withoutSelfWord(body), opened)
        return plan.subjectId
      case 'upsertSelf':
        // The form asks how somebody is related to the user, too, before it knows that they mean themself.
        return (await upsertSelf({ ...withoutSelfWord(body), relation: undefined })).id
      case 'createContact': {
        const { label } = plan
        const contact = { ...body, label }
        savedContactId ??= ownContacts.get(label)
        if (savedContactId) await update(savedContactId, contact)
        else savedContactId = (await createContact(contact)).id
        ownContacts.set(label, savedContactId)
        return savedContactId
      }
      case 'invalid':
        throw new Error('nobody to save')
    }
  }

  /** `isTaken`: the name belongs to somebody on record. */
  async function saveThenAnswer(saving: Saving) {
    const { plan, resultFor, words, takenText } = saving
    let subjectId: string
    try {
      subjectId = await save(saving)
    } catch (error) {
      const isTaken = plan.kind === 'createContact' && error instanceof HttpError && error.status === 409
      const takenWords = isTaken && takenText(plan.label)
      toast(profileBirthErrorMessage(error) ?? (takenWords || `${words}失败，请重试`))
      return { isTaken }
    }
    await answer(resultFor(subjectId)).catch(() => toast(`已${words}，但推进失败，请重试`))
    return { isTaken: false }
  }

  return {
    saveBirthThenAdvance: (target: SubjectSaveTarget, body: SubjectBody) =>
      saveThenAnswer({
        plan: resolveSubjectSaveTarget(target, body),
        body,
        resultFor: subjectIdAnswer,
        words: '保存',
        takenText: target.needsLabel ? subjectTakenRenameText : subjectTakenAsContactText,
      }),

    async saveNameThenAdvance({ name, ...target }: KnownTarget & { name: string }, body: SubjectBody) {
      const trimmed = name.trim()
      if (!trimmed) return toast('请先填名字')
      await saveThenAnswer({
        plan: resolveSubjectSaveTarget(target, body),
        body,
        resultFor: subjectId => ({ subjectId, name: trimmed }),
        words: '保存',
        takenText: subjectTakenAsContactText,
      })
    },

    addContactThenPick: (body: SubjectBody) =>
      saveThenAnswer({
        plan: { kind: 'createContact', label: body.label ?? '' },
        body,
        resultFor: subjectId => newSubjectAnswer(subjectId, body.label),
        words: '记下',
        takenText: subjectTakenAsContactText,
      }),

    savePartnerThenAdvance: (
      target: KnownTarget,
      body: SubjectBody,
      resultFor: (subjectId: string) => object,
      opened?: SubjectBody,
    ) =>
      saveThenAnswer({
        plan: resolveSubjectSaveTarget(target, body),
        body,
        opened,
        resultFor,
        words: '记下',
        takenText: subjectTakenAsContactText,
      }),
  }
}
