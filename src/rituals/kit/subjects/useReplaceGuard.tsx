import { useRef, useState } from 'react'
import { changesBirthChart } from '@/account/profile/birthEdits.ts'
import type { SubjectBody } from '@/shared/Subject.ts'
import type { SubjectOnRecord } from './findSubjectOnRecord.ts'
import { ReuseSubjectConfirm } from './ReuseSubjectConfirm.tsx'

type SaveSubject = (body: SubjectBody) => Promise<unknown>

interface Question {
  onRecord: SubjectOnRecord
  replace: () => void
}

/** Asks before a form replaces a birth on record that it didn't begin with. `canRename`: the form asks for the name. */
export function useReplaceGuard(canRename: boolean) {
  const [question, setQuestion] = useState<Question | null>(null)
  const [isAsking, setAsking] = useState(false)
  const sent = useRef<SubjectBody>(undefined)

  function send(body: SubjectBody, save: SaveSubject) {
    sent.current = body
    return save(body)
  }

  /** What is on record came from this form, whose answer then got lost. */
  function isOwn({ kind, subject }: SubjectOnRecord) {
    const before = sent.current
    const isSameName = kind === 'self' || !before?.label || before.label === subject.label
    return before !== undefined && isSameName && !changesBirthChart(before, subject)
  }

  return {
    async submit(body: SubjectBody, save: SaveSubject, onRecord: SubjectOnRecord | null) {
      if (!onRecord || isOwn(onRecord)) await send(body, save)
      // The name and the relation stay as they are, since nobody is asked.
      else if (!changesBirthChart(body, onRecord.subject))
        await save({ ...body, label: '', relation: undefined })
      else {
        setQuestion({ onRecord, replace: () => void send(body, save) })
        setAsking(true)
      }
    },
    dialog: question && (
      <ReuseSubjectConfirm
        visible={isAsking}
        kind={question.onRecord.kind}
        label={question.onRecord.subject.label}
        canRename={canRename}
        onCancel={() => setAsking(false)}
        onConfirm={() => {
          setAsking(false)
          question.replace()
        }}
      />
    ),
  }
}
