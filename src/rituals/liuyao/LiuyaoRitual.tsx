import { useState } from 'react'
import { RitualLoading } from '../kit/RitualLoading.tsx'
import { useRitualEnd } from '../kit/useRitualEnd.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { ritualView } from '../payloads/ritualView.ts'
import { RitualPhaseScreen } from './ceremony/RitualPhaseScreen.tsx'
import { ASSEMBLING, JUDGING } from './ceremonyTexts.ts'
import { LiuyaoProgressRail, type RevealStage, ritualStepIndex } from './LiuyaoProgressRail.tsx'
import { LiuyaoStep } from './LiuyaoStep.tsx'

/** A hexagram: one question, six tosses of two coins, two throws of a die. */
export default function LiuyaoRitual(ritual: RitualProps) {
  const { snapshot, onClose } = ritual
  const view = ritualView(snapshot)
  const [reveal, setReveal] = useState<RevealStage>('idle')
  // The last throw may still have to be made again: only the server ends the ritual.
  const isOver = view.kind === 'done' && (reveal === 'idle' || reveal === 'done')

  useRitualEnd(isOver, onClose)

  const entryPhase = view.kind === 'entry-ceremony' ? view.phase : null
  return (
    <>
      <LiuyaoProgressRail index={ritualStepIndex(snapshot.cursor, entryPhase, reveal)} />
      {reveal === 'idle' && <LiuyaoStep ritual={ritual} onReveal={setReveal} />}
      {reveal === 'zhuang' && <RitualPhaseScreen {...ASSEMBLING} onDone={() => setReveal('duan')} />}
      {reveal === 'duan' && <RitualPhaseScreen {...JUDGING} onDone={() => setReveal('done')} />}
      {reveal === 'done' && <RitualLoading />}
    </>
  )
}
