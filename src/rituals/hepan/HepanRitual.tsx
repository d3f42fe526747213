/*
 * Chooses the screen for a chart-matching ritual from its snapshot. hepanView turns the snapshot
 * into one of several kinds, stepOf renders the step for that kind, and what the user decides goes
 * out through answer. No step counter is kept here: the screen changes when the snapshot does. The
 * only local state is which partner is being corrected.
 */
import { useState } from 'react'
import { textOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'
import { RitualLoading } from '../kit/RitualLoading.tsx'
import { RitualScreenColumn } from '../kit/RitualScreenColumn.tsx'
import { useRitualEnd } from '../kit/useRitualEnd.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { HepanCastScreen } from './cast/HepanCastScreen.tsx'
import { HepanConfirmScreen } from './HepanConfirmScreen.tsx'
import { HepanSetupScreen } from './HepanSetupScreen.tsx'
import { hepanConfirmAnswer, hepanEditAnswer, hepanSetupAnswer } from './hepanAnswers.ts'
import { hepanView } from './hepanView.ts'
import { HepanPartnerStep } from './people/HepanPartnerStep.tsx'
import { HepanSelfStep } from './people/HepanSelfStep.tsx'

/** Two charts are matched: what is between the two, who they are, and how it looks from five angles. */
export default function HepanRitual(ritual: RitualProps) {
  const { snapshot, answer, onClose } = ritual
  const view = hepanView(snapshot)
  /** The partner whose data the user wants to put right. */
  const [editedId, setEditedId] = useState<string>()
  // An unknown view is the end only once the snapshot isn't active any more; while it is, the same
  // view shows the loading screen. A ritual whose view is 'cast' isn't over in this sense,
  // whatever its status, and stays until onDone.
  const isOver = view.kind === 'unknown' && snapshot.status !== 'active'

  useRitualEnd(isOver, onClose)

  return <RitualScreenColumn testId="hepan-fullscreen">{stepOf()}</RitualScreenColumn>

  function stepOf() {
    switch (view.kind) {
      case 'setup':
        return (
          <HepanSetupScreen onNext={(relation, stage) => void answer(hepanSetupAnswer(relation, stage))} />
        )
      case 'pick-a':
        return <HepanSelfStep ritual={ritual} relation={view.relation} candidates={view.candidates} />
      case 'pick-b':
        return (
          <HepanPartnerStep
            ritual={ritual}
            relation={view.relation}
            candidates={view.candidates}
            editedId={editedId}
            selfLabel={textOf(asPlainObject(snapshot.collected.pick_a)?.name)}
          />
        )
      case 'confirm':
        return (
          <HepanConfirmScreen
            view={view.confirm}
            onYes={() => void answer(hepanConfirmAnswer(view.confirm))}
            onEdit={() => {
              // Kept in state because view.confirm is gone once the view turns to 'pick-b', and
              // the partner step shown there needs the id.
              setEditedId(view.confirm.b.subjectId)
              void answer(hepanEditAnswer())
            }}
          />
        )
      case 'cast':
        return <HepanCastScreen cast={view.cast} onDone={onClose} />
      case 'unknown':
        return <RitualLoading />
    }
  }
}
