/*
 * Shows the screen for the present stage of the photo ritual and sends its answer on. The stage is
 * derived from the snapshot at each render, so an answer leads to another screen only through a
 * new snapshot. What the screens gather meanwhile is in the capture store, which is filled again
 * from the snapshot when a ritual is resumed and reset when the ritual unmounts.
 */
import { useEffect } from 'react'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { optionalText } from '@/shared/looseFields.ts'
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { useRitualEnd } from '../kit/useRitualEnd.ts'
import { useRitualStepBack } from '../kit/useRitualStepBack.ts'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { GuanxiangWaiting } from './GuanxiangWaiting.tsx'
import { deriveGuanxiangStage } from './guanxiangStage.ts'
import { GuanxiangCaptureScreen } from './photos/GuanxiangCaptureScreen.tsx'
import { resumeCapture } from './resumeCapture.ts'
import { GuanxiangConsentScreen } from './screens/GuanxiangConsentScreen.tsx'
import { GuanxiangHandConfirmScreen } from './screens/GuanxiangHandConfirmScreen.tsx'
import { GuanxiangHomeScreen } from './screens/GuanxiangHomeScreen.tsx'
import { GuanxiangReviewScreen } from './screens/GuanxiangReviewScreen.tsx'
import { GuanxiangSubjectScreen } from './screens/GuanxiangSubjectScreen.tsx'
import './guanxiang.css'

/** A face or two palms are read from photos. The server says which screen comes next. */
export default function GuanxiangRitual(ritual: RitualProps) {
  const { snapshot, isAdvancing, run, onClose } = ritual
  const isOver = deriveGuanxiangStage(snapshot).kind === 'done'

  // Runs once per mount. Photos chosen in the chat are handed to the capture store and then
  // cleared there, so that a later ritual doesn't pick them up again.
  useEffect(() => {
    const { pendingGuanxiangDivineSeed: seed, clearPendingGuanxiangDivineSeed } = useChatStore.getState()
    if (seed) useGuanxiangCaptureStore.getState().setPendingSeedFileIds(seed.photoFileIds)
    clearPendingGuanxiangDivineSeed()
    // The store outlives this component; without the reset, the next ritual would find the photos
    // and subject of this one.
    return () => useGuanxiangCaptureStore.getState().reset()
  }, [])

  // Goes through the answers collected so far, again whenever the snapshot or the run changes.
  useEffect(() => resumeCapture(snapshot, run.workspaceId), [snapshot, run])

  useRitualEnd(isOver, onClose)

  return (
    // What is tapped counts here, too: until the server has the one answer, another would be a different one.
    <div inert={isAdvancing} className="guanxiang-ritual-dark flex min-h-0 flex-1 flex-col text-ink">
      <GuanxiangStep {...ritual} />
    </div>
  )
}

/**
 * Most screens pass their answer straight to the ritual. Only the home screen does something of
 * its own before that.
 */
function GuanxiangStep({ snapshot, answer, run, onClose }: RitualProps) {
  const { current } = snapshot
  switch (deriveGuanxiangStage(snapshot).kind) {
    case 'home':
      return (
        <GuanxiangHomeScreen
          spaceId={run.workspaceId}
          onPickBranch={branch => {
            // The store has to know the branch before the answer goes out, because the screens
            // that follow work from it.
            useGuanxiangCaptureStore.getState().startBranch(branch)
            void answer({ branch })
          }}
        />
      )
    case 'pick_subject': {
      // Only an interactive step has a payload to take the hint from; the empty object stands in
      // for the others.
      const payload = current.kind === 'interactive' ? current.payload : {}
      return <GuanxiangSubjectScreen onNext={answer} subjectRefHint={optionalText(payload.subjectRefHint)} />
    }
    case 'consent':
      return (
        <GuanxiangConsentScreen
          spaceId={run.workspaceId}
          conversationId={run.conversationId}
          onNext={answer}
        />
      )
    case 'capture':
      return <GuanxiangCaptureScreen conversationId={run.conversationId} onNext={answer} />
    case 'quality':
      return <GuanxiangReviewScreen onNext={answer} />
    case 'role':
      return <GuanxiangHandConfirmScreen onNext={answer} />
    // Stages without a screen wait here. So does a ritual that is over, for as long as it takes to
    // close.
    default:
      return <RitualWaiting onLeave={onClose} />
  }
}

function RitualWaiting({ onLeave }: { onLeave: () => void }) {
  // Nothing is given up: the report comes to the chat.
  useRitualStepBack(onLeave)
  return <GuanxiangWaiting>正在为你观相…</GuanxiangWaiting>
}
