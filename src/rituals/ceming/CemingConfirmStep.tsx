/*
 * Asks for a last confirmation before a name is read, and offers earlier reports where there are
 * some. The confirm screen comes first; confirming either answers at once or opens the chooser,
 * where an old report can be used or a new reading started. While an answer is under way, a
 * loading screen takes the place of both.
 */
import { useState } from 'react'
import { ExistingReportChooser } from '../kit/ExistingReportChooser.tsx'
import { RitualLoading } from '../kit/RitualLoading.tsx'
import { useReportReuse } from '../kit/useReportReuse.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import type { CemingConfirmView } from '../payloads/parseCemingConfirm.ts'
import type { ExistingDeliverable } from '../payloads/ritualStepPayloads.ts'
import { CemingConfirmScreen } from './CemingConfirmScreen.tsx'
import { cemingConfirmAnswer, cemingEditAnswer, cemingReuseAnswer } from './cemingAnswers.ts'

interface CemingConfirmStepProps {
  ritual: RitualProps
  view: CemingConfirmView
}

/** The name is the right one, and shall be read: unless an earlier report will do. */
export function CemingConfirmStep({ ritual, view }: CemingConfirmStepProps) {
  const { answer, isAdvancing } = ritual
  const { subjectId, name, existingReports, hasExisting } = view
  // Lives here and not in the chooser, so it survives the loading screen: if an answer fails, the
  // user is back at the same choice.
  const [isChoosing, setChoosing] = useState(false)
  const { lockedFor, reuse } = useReportReuse(ritual, subjectId, isChoosing)
  const readAnew = () => void answer(cemingConfirmAnswer(subjectId, name))
  const edit = () => void answer(cemingEditAnswer(subjectId))

  // Comes after the hooks, which have to run in the same order on every render. It also takes away
  // all buttons, so a second answer can't be given meanwhile.
  if (isAdvancing) return <RitualLoading />
  if (!isChoosing) {
    return (
      <CemingConfirmScreen
        view={view}
        onEdit={edit}
        // Relatives are on record by what they are called: without a name there is nothing to read.
        onConfirm={!name ? edit : hasExisting ? () => setChoosing(true) : readAnew}
      />
    )
  }
  return (
    <ExistingReportChooser
      texts={chooserTexts(name, existingReports.length)}
      testId="name-existing"
      reports={existingReports}
      lockedFor={lockedFor}
      onUse={(report: ExistingDeliverable) =>
        void reuse({ artifactId: report.artifactId, name }, cemingReuseAnswer(subjectId, name, report))
      }
      onNew={readAnew}
    />
  )
}

/**
 * Without a name the texts address the user instead. For 林晚 and a count of 1 the body begins 先前已为
 * 林晚 测过 1 份.
 */
const chooserTexts = (name: string, count: number) => ({
  eyebrow: '解 名',
  title: name ? `${name} 已有解名报告` : '你已有解名报告',
  body: `${name ? `先前已为 ${name} 测过` : '先前已为你测过'} ${count} 份。\n调出旧报告即结束本次，把那份报告放回对话；或另测一次。`,
  report: '解名报告',
  made: '测',
  startNew: '重新测名 · 另起一份',
})
