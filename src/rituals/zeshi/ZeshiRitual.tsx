/*
 * Runs the ritual for choosing a good day by showing the screen for the frame derived from the
 * snapshot. The event, window and birth steps send their choice back through the ritual's answer
 * function, and the next snapshot decides what follows. The cast screen closes the ritual when its
 * show is over. Correcting the birth happens inside the birth step, in local state, without an
 * answer being sent.
 */
import { useState } from 'react'
import { networkNotice } from '@/platform/networkNotice.ts'
import { useSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { RitualLoading } from '../kit/RitualLoading.tsx'
import { useRitualEnd } from '../kit/useRitualEnd.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { subjectBirthRows } from '../payloads/subjectBirthRows.ts'
import { ZeshiBirthEdit } from './birth/ZeshiBirthEdit.tsx'
import { ZeshiBirthStep } from './birth/ZeshiBirthStep.tsx'
import { ZeshiCastScreen } from './cast/ZeshiCastScreen.tsx'
import { ZeshiEventStep } from './event/ZeshiEventStep.tsx'
import { ZeshiWindowStep } from './window/ZeshiWindowStep.tsx'
import { deriveZeshiFrame, type ZeshiBirthFrame } from './zeshiFrame.ts'
import './zeshi.css'

/** A good day: what for, within which time, for whom, and how the almanac is searched for it. */
export default function ZeshiRitual(ritual: RitualProps) {
  const { snapshot, onClose } = ritual
  // A run that is no longer active isn't over while it still has a frame: a cast left to show
  // would otherwise be cut off. Only without a frame may the ritual end by itself.
  const isOver = snapshot.status !== 'active' && !deriveZeshiFrame(snapshot)

  useRitualEnd(isOver, onClose)

  return (
    <div className="tv-zeshi flex min-h-0 flex-1 flex-col">
      <ZeshiFlow {...ritual} />
    </div>
  )
}

function ZeshiFlow(ritual: RitualProps) {
  const { snapshot, answer, onClose } = ritual
  const frame = deriveZeshiFrame(snapshot)
  switch (frame?.kind) {
    case 'event':
      return <ZeshiEventStep frame={frame} onAnswer={answer} />
    case 'window':
      return <ZeshiWindowStep frame={frame} onAnswer={answer} />
    case 'birth':
      return <ZeshiBirth ritual={ritual} frame={frame} />
    case 'cast':
      return <ZeshiCastScreen rz={frame.rz} onDone={onClose} />
    default:
      // Reached when no frame can be derived from the snapshot.
      return <RitualLoading />
  }
}

function ZeshiBirth({ ritual, frame }: { ritual: RitualProps; frame: ZeshiBirthFrame }) {
  const { answer, run } = ritual
  // Supplies the rows of the birth card. The frame says separately whether there is a birth, so
  // the two can differ until both are up to date.
  const { data: self } = useSelfSubject()
  // Known only to this component; if it is unmounted, the ritual comes back to the check, not to
  // the form.
  const [isEditing, setEditing] = useState(false)

  // The run is fetched anew before the form closes, so the step reappears with the new birth. If
  // that fails, the error goes to the network notice and the form still closes, as the birth
  // itself is saved already.
  async function handleSaved() {
    // The step was asked about the birth that was on record before.
    await run.recover().catch(networkNotice)
    setEditing(false)
  }

  if (isEditing) return <ZeshiBirthEdit onSaved={handleSaved} onBack={() => setEditing(false)} />
  return (
    <ZeshiBirthStep
      frame={frame}
      birthRows={subjectBirthRows(self)}
      onAnswer={answer}
      onEdit={() => setEditing(true)}
    />
  )
}
