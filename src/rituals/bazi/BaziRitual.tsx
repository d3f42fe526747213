/*
 * Picks the screen from the ritual's snapshot and one local flag, whether the chart has been seen.
 * A chart outranks the steps: once one can be read from the collected data it is played, whatever
 * step the view names.
 */
import { useState } from 'react'
import { isRitualAnswered } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { RitualLoading } from '../kit/RitualLoading.tsx'
import { BirthFormStep } from '../kit/subjects/BirthFormStep.tsx'
import { useRitualEnd } from '../kit/useRitualEnd.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { ritualView } from '../payloads/ritualView.ts'
import { BaziCastCard } from './BaziCastCard.tsx'
import { BaziConfirmStep } from './BaziConfirmStep.tsx'
import { BaziSubjectStep } from './BaziSubjectStep.tsx'
import { chartFromRitual } from './chartFromRitual.ts'

/** A birth chart: for whom, from which birth, and how its four pillars come out. */
export default function BaziRitual(ritual: RitualProps) {
  const { snapshot, onClose } = ritual
  const view = ritualView(snapshot)
  const chart = chartFromRitual(snapshot.collected)
  const [isChartSeen, setChartSeen] = useState(false)
  const isRevealing = chart !== null && !isChartSeen
  // If the server is done while the pillars are still coming, the end is held back until onDone
  // sets the flag.
  const isOver = view.kind === 'done' && !isRevealing

  useRitualEnd(isOver, onClose)

  // It stays until the server is done, and while the room fades.
  if (chart && (isRevealing || isRitualAnswered(snapshot)))
    return <BaziCastCard chart={chart} onDone={() => setChartSeen(true)} />
  switch (view.kind) {
    case 'subject-picker':
      return <BaziSubjectStep ritual={ritual} candidates={view.candidates} />
    case 'birth-form':
      return <BirthFormStep ritual={ritual} request={view} title="补上生辰" submitLabel="确定" />
    case 'birth-confirm':
      return <BaziConfirmStep ritual={ritual} request={view} />
    // A ritual that is done without a chart also lands here, with isOver already true.
    default:
      return <RitualLoading />
  }
}
