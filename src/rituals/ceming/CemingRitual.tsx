/*
 * Chooses the screen for the current step of a name reading. The snapshot is turned into a view on
 * every render, and its `kind` selects the step, so no step is remembered here. The final cast
 * closes the ritual itself through `onDone`.
 */
import { RitualLoading } from '../kit/RitualLoading.tsx'
import { RitualScreenColumn } from '../kit/RitualScreenColumn.tsx'
import { useRitualEnd } from '../kit/useRitualEnd.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { CemingConfirmStep } from './CemingConfirmStep.tsx'
import { CemingPickScreen } from './CemingPickScreen.tsx'
import { CemingCast } from './cast/CemingCast.tsx'
import { cemingView } from './cemingView.ts'
import { CemingNameStep } from './name/CemingNameStep.tsx'

/** A name is read: whose it is, how it is written, and what its strokes come to. */
export default function CemingRitual(ritual: RitualProps) {
  const { snapshot, onClose } = ritual
  const view = cemingView(snapshot)
  // An unknown view alone is not the end: while the snapshot is still active it only shows the
  // loading screen. Both conditions together count as over.
  const isOver = view.kind === 'unknown' && snapshot.status !== 'active'

  useRitualEnd(isOver, onClose)

  return <RitualScreenColumn testId="ceming-fullscreen">{stepOf()}</RitualScreenColumn>

  function stepOf() {
    switch (view.kind) {
      case 'pick':
        return <CemingPickScreen candidates={view.candidates} onResolve={ritual.answer} />
      case 'collect':
        return <CemingNameStep ritual={ritual} request={view.request} />
      case 'confirm':
        return <CemingConfirmStep ritual={ritual} view={view.confirm} />
      case 'cast':
        return <CemingCast soul={view.soul} onDone={onClose} />
      case 'unknown':
        return <RitualLoading />
    }
  }
}
