/*
 * Carries the user from advice on asking, through the question, to the two ceremonies before the
 * coins. Confirming the question reports phase 'minggua' to the server, the end of that ceremony
 * reports 'qigua', and the end of the second sends the question as the step's answer. Which
 * ceremony shows follows from the phase handed in, not from local state, and the question travels
 * along in each of these calls.
 */
import { useState } from 'react'
import type { EntryPhase } from '@/chat/engine/ritual/ritualCollected.ts'
import { networkNotice } from '@/platform/networkNotice.ts'
import { RitualGap } from '../kit/RitualGap.tsx'
import { RitualRetryPanel } from '../kit/RitualRetryPanel.tsx'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { captureQuestionProgress, questionAnswer } from '../payloads/ritualAnswers.ts'
import { MingguaScreen } from './ceremony/MingguaScreen.tsx'
import { RitualPhaseScreen } from './ceremony/RitualPhaseScreen.tsx'
import { ENTRY_CEREMONY } from './ceremonyTexts.ts'
import { LiuyaoQuestionScreen } from './question/LiuyaoQuestionScreen.tsx'
import { LiuyaoTabooScreen } from './question/LiuyaoTabooScreen.tsx'
import { questionDrafts } from './question/questionDrafts.ts'

interface LiuyaoQuestionStepProps {
  ritual: RitualProps
  subjectName?: string
  prefill?: string
}

/** How to ask, and then the question itself. */
export function LiuyaoQuestionStep({ ritual, subjectName, prefill }: LiuyaoQuestionStepProps) {
  const { isAdvancing, report, snapshot } = ritual
  const draft = questionDrafts.get(snapshot.runId)
  // A draft under this run's id means the user had already begun to type, so a new mount skips the
  // advice. An empty string counts as a draft too, and below it wins over the prefill.
  const [knowsHow, setKnowsHow] = useState(draft !== undefined)

  async function begin(question: string) {
    if (isAdvancing) return
    if (!(await report(captureQuestionProgress('minggua', question)))) networkNotice()
  }

  if (!knowsHow) return <LiuyaoTabooScreen onConfirm={() => setKnowsHow(true)} />
  return (
    <LiuyaoQuestionScreen
      subjectName={subjectName}
      prefill={draft ?? prefill}
      pending={isAdvancing}
      onInput={text => questionDrafts.set(snapshot.runId, text)}
      onConfirm={question => void begin(question)}
    />
  )
}

interface LiuyaoCeremonyProps {
  ritual: RitualProps
  phase: EntryPhase
  question: string
}

/** Between the question and the coins. The server knows the phase, so that it goes on there after a reload. */
export function LiuyaoCeremony({ ritual, phase, question }: LiuyaoCeremonyProps) {
  const { answer, isAdvancing, report } = ritual
  const [hasFailed, setFailed] = useState(false)

  async function toNextPhase() {
    setFailed(false)
    const isKept = await report(captureQuestionProgress('qigua', question))
    if (!isKept) networkNotice()
    setFailed(!isKept)
  }

  async function toCoins() {
    setFailed(false)
    setFailed(!(await answer(questionAnswer(question))))
  }

  const goOn = phase === 'minggua' ? toNextPhase : toCoins
  // Failure is looked at first, so a lost call leaves the retry panel up. Both functions behind
  // goOn clear the flag before they call, and a retry repeats just the call of the current phase.
  if (hasFailed) return <RitualRetryPanel onRetry={() => void goOn()} />
  if (isAdvancing) return <RitualGap />
  if (phase === 'minggua') return <MingguaScreen question={question} onDone={() => void goOn()} />
  return <RitualPhaseScreen {...ENTRY_CEREMONY} onDone={() => void goOn()} />
}
