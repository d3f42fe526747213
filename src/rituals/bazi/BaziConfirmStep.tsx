/*
 * Takes the user from checking a birth to an answer for the ritual. Without earlier reports,
 * confirming answers at once; otherwise it opens the chooser, where an old report is reused or a
 * new chart is forced. Editing and switching answer directly. Both lists of subjects are fetched
 * again whenever the page shows, so the rows can change under an open screen.
 */
import { useState } from 'react'
import { pickedSubjectFromCollected } from '@/chat/engine/ritual/ritualCollected.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { textOf } from '@/shared/looseFields.ts'
import { useContactSubjects, useSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { ExistingReportChooser } from '../kit/ExistingReportChooser.tsx'
import { RitualLoading } from '../kit/RitualLoading.tsx'
import { findSubjectById } from '../kit/subjects/findSubjectById.ts'
import { useReportReuse } from '../kit/useReportReuse.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { confirmBirthAnswer, editedBirthAnswer, switchSubjectAnswer } from '../payloads/ritualAnswers.ts'
import type { BirthConfirmRequest, ExistingDeliverable } from '../payloads/ritualStepPayloads.ts'
import { subjectBirthRows } from '../payloads/subjectBirthRows.ts'
import { BaziBirthConfirm } from './BaziBirthConfirm.tsx'

interface BaziConfirmStepProps {
  ritual: RitualProps
  request: BirthConfirmRequest
}

/** The birth is right, and the chart shall be drawn: unless one of the earlier ones will do. */
export function BaziConfirmStep({ ritual, request }: BaziConfirmStepProps) {
  const { answer, isAdvancing, snapshot } = ritual
  const { subjectId, birthSummary, canSwitchSubject, existingDeliverable } = request
  // A list wins whenever it is present, even an empty one; failing that, a single deliverable
  // becomes a list of one. The length decides whether confirming opens the chooser.
  const reports = request.existingDeliverables ?? (existingDeliverable ? [existingDeliverable] : [])
  const self = useSelfSubject()
  const contacts = useContactSubjects()
  const [isChoosing, setChoosing] = useState(false)
  // This and the other hooks stand above the early returns, because React needs the same hooks in
  // the same order at each render.
  const { lockedFor, reuse } = useReportReuse(ritual, subjectId, isChoosing)
  // The chart is drawn from the birth on record, which may have been put right on another device.
  usePageShow(() => {
    void self.refetch()
    void contacts.refetch()
  })
  // Undefined for the user's own chart, which turns the texts below to the form that addresses the
  // user.
  const name = pickedSubjectFromCollected(snapshot.collected).isSelf ? undefined : request.subjectLabel

  function handleUse({ artifactId, reportId: id }: ExistingDeliverable) {
    const reportId = textOf(id)
    // The same object goes to reuse and into the answer, so both name the same report. An empty
    // reportId is left out rather than passed on as empty text.
    const report = { artifactId, ...(reportId && { reportId }) }
    void reuse(report, confirmBirthAnswer(subjectId, { reuse: true, ...report }))
  }

  // Tested before isChoosing, so the chooser gives way too and nothing can be pressed twice while
  // the ritual advances.
  if (isAdvancing) return <RitualLoading />
  if (isChoosing) {
    return (
      <ExistingReportChooser
        texts={chooserTexts(name, reports.length)}
        testId="chat.bazi.existing-report"
        reports={reports}
        lockedFor={lockedFor}
        onUse={handleUse}
        onNew={() => void answer(confirmBirthAnswer(subjectId, { forceRegenerate: true }))}
      />
    )
  }
  // The rows come from the subject on record and follow a refetch, while birthSummary stays as the
  // request gave it. Confirming here sends neither reuse nor forceRegenerate; those come from the
  // chooser.
  return (
    <BaziBirthConfirm
      name={name}
      birthSummary={birthSummary}
      rows={subjectBirthRows(findSubjectById(subjectId, self.data, contacts.data), name)}
      onConfirm={() => (reports.length > 0 ? setChoosing(true) : void answer(confirmBirthAnswer(subjectId)))}
      onEdit={() => void answer(editedBirthAnswer(subjectId))}
      onSwitchSubject={canSwitchSubject ? () => void answer(switchSubjectAnswer(subjectId)) : undefined}
    />
  )
}

/**
 * The count goes into the body as it stands: with two reports it reads "2 份".
 */
const chooserTexts = (name: string | undefined, count: number) => ({
  eyebrow: '生辰报告 · 四柱',
  title: name ? `${name} 已有生辰报告` : '你已有生辰报告',
  body: `${name ? `先前已为 ${name} 排过` : '先前已为你排过'} ${count} 份。\n调出旧报告即结束本次，把那份报告放回对话；或另起一张新盘。`,
  report: '生辰报告',
  made: '排',
  startNew: '重新排盘 · 另起一张',
})
