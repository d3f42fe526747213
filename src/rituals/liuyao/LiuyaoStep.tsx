/*
 * Chooses the screen for the step the snapshot is at, and turns what that screen yields into a
 * call to the server. The kind of the view picks the case, and a new snapshot brings the next
 * screen. Coin progress is merely reported, while the finished lines go out as an answer. The
 * second die alone runs ahead of the server, through onReveal.
 */
import { useState } from 'react'
import { diceRitualTexts } from '@/chat/engine/ritual/liuyaoRitual.ts'
import { capturedQuestion } from '@/chat/engine/ritual/ritualCollected.ts'
import { networkNotice } from '@/platform/networkNotice.ts'
import { useDevModeStore } from '@/state/devModeStore.ts'
import { RitualLoading } from '../kit/RitualLoading.tsx'
import { BirthFormStep } from '../kit/subjects/BirthFormStep.tsx'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { dongAnswer, linesAnswer, shakeProgress, shiAnswer } from '../payloads/ritualAnswers.ts'
import { ritualView } from '../payloads/ritualView.ts'
import { AutoCastButton } from './AutoCastButton.tsx'
import { CoinCastScreen } from './coins/CoinCastScreen.tsx'
import { DiceThrowScreen } from './dice/DiceThrowScreen.tsx'
import { LiuyaoCeremony, LiuyaoQuestionStep } from './LiuyaoEntry.tsx'
import type { RevealStage } from './LiuyaoProgressRail.tsx'
import { LiuyaoSelfPick } from './LiuyaoSelfPick.tsx'
import { randomCast, runOneTapCast } from './oneTapCast.ts'

interface LiuyaoStepProps {
  ritual: RitualProps
  onReveal: (stage: RevealStage) => void
}

/** What the server waits for now. */
export function LiuyaoStep({ ritual, onReveal }: LiuyaoStepProps) {
  const { snapshot, answer, report, run, onGiveUp } = ritual
  const view = ritualView(snapshot)
  const isDeveloper = useDevModeStore(({ devModeUnlocked }) => devModeUnlocked)
  const [isAutoCasting, setAutoCasting] = useState(false)
  const [lostThrows, setLostThrows] = useState(0)

  async function castAtOnce() {
    // The flag is checked before the view, so the loading screen covers the steps this run passes
    // through. The catch turns a failure into a notice, and the flag comes down either way.
    setAutoCasting(true)
    await runOneTapCast(run.advance, randomCast()).catch(networkNotice)
    setAutoCasting(false)
  }

  async function submitDie(metric: 'shi' | 'dong', value: number) {
    // What comes next needs no answer of the server: the screen goes on at once.
    if (metric === 'dong') onReveal('zhuang')
    if (await answer(metric === 'shi' ? shiAnswer(value) : dongAnswer(value))) return
    // Only 'dong' went ahead, so only 'dong' is taken back. LiuyaoRitual removes this component
    // during the reveal, but the closure lives on, and 'idle' mounts a fresh LiuyaoStep. The
    // counter below serves 'shi', whose screen stayed: its key goes from 'shi 0' to 'shi 1', which
    // mounts a new dice screen for another throw.
    if (metric === 'dong') onReveal('idle')
    setLostThrows(lostThrows + 1)
  }

  if (isAutoCasting) return <RitualLoading />
  switch (view.kind) {
    case 'subject-picker':
      return <LiuyaoSelfPick ritual={ritual} candidates={view.candidates} />
    case 'birth-form':
      return <BirthFormStep ritual={ritual} request={view} title="补一下生辰" submitLabel="记下 · 起卦" />
    case 'entry-ceremony':
      // The ceremonies need a question to carry along; without one the user is asked first.
      if (!view.question) return <LiuyaoQuestionStep ritual={ritual} />
      // The key gives each phase its own instance, so a failure in one does not show in the next.
      return <LiuyaoCeremony key={view.phase} ritual={ritual} phase={view.phase} question={view.question} />
    case 'question':
      return <LiuyaoQuestionStep ritual={ritual} subjectName={view.subjectName} prefill={view.prefill} />
    case 'shake':
      return (
        <>
          <CoinCastScreen
            questionSummary={view.questionSummary}
            initialLines={view.resumeLines}
            initialInvalidState={view.invalidState}
            onProgress={(lines, streak) => report(shakeProgress(lines, streak))}
            onComplete={lines => answer(linesAnswer(lines))}
            onInvalidAbort={onGiveUp}
          />
          {isDeveloper && <AutoCastButton onClick={() => void castAtOnce()} />}
        </>
      )
    case 'report':
      return (
        <DiceThrowScreen
          key={`${view.metric} ${lostThrows}`}
          question={capturedQuestion(snapshot.collected)}
          title={diceRitualTexts(view.metric).title}
          prompt=""
          hint=""
          onSubmit={value => void submitDie(view.metric, value)}
        />
      )
    default:
      return <RitualLoading />
  }
}
