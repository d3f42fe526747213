/*
 * Sets up one ritual run: it turns the run's promises into the true or false that screens work
 * with, and puts the exit, the pending bar and the question before leaving around them. The exit
 * button has one path: the step's own way back if one is set, closing if the ritual is answered,
 * else the question. Leaving by that question goes through `onGiveUp`, while closing ends the
 * ritual in the chat store.
 */
import { useRef, useState } from 'react'
import { isRitualAnswered, type RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { networkNotice } from '@/platform/networkNotice.ts'
import { GUANXIANG_SKILL_ID } from '@/shared/reports/reportTypes.ts'
import { useModalKeys } from '@/ui/layers/useModalKeys.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { ShakePausedContext } from '../kit/throwing/ShakePausedContext.ts'
import { RitualStepBackContext } from '../kit/useRitualStepBack.ts'
import { AdvancePendingBar } from './AdvancePendingBar.tsx'
import type { RitualRun } from './createRitualRun.ts'
import { RitualExitButton } from './RitualExitButton.tsx'
import { RitualExitConfirm } from './RitualExitConfirm.tsx'
import type { LockedReport, RitualProps } from './RitualProps.ts'
import { RitualScreens } from './RitualScreens.tsx'
import type { RitualRoom } from './ritualRooms.ts'

interface RitualStageProps {
  snapshot: RitualSnapshot
  room: RitualRoom
  run: RitualRun
  onGiveUp: () => void
  onOpenLockedReport: (report: LockedReport) => void
}

/** One run of a ritual: its screens, and the way out that is always there. */
export function RitualStage({ snapshot, room, run, onGiveUp, onOpenLockedReport }: RitualStageProps) {
  const isAdvancing = run.usePosts(({ pending }) => pending > 0)
  const [isLeaving, setLeaving] = useState(false)
  // A ref, so that a step can set its way back without a new render, and `handleExit` reads the
  // latest one.
  const stepBack = useRef<(() => void) | null>(null)
  const [ownContacts] = useState(() => new Map<string, string>())
  // State and not a ref: the node is there only after the first render, and `useModalKeys` has to
  // be called again with it.
  const [content, setContent] = useState<HTMLElement | null>(null)
  const isAnswered = isRitualAnswered(snapshot)
  useModalKeys(content, handleExit, goBack)

  function handleExit() {
    if (stepBack.current) stepBack.current()
    else if (isAnswered) close()
    else setLeaving(true)
  }

  /** The ritual goes on where it was left with the page. Only photos may not be there any more. */
  function goBack(): boolean {
    const isForRitual = stepBack.current !== null || snapshot.skillId === GUANXIANG_SKILL_ID
    if (isForRitual) handleExit()
    return isForRitual
  }

  function close() {
    // Read at the moment of closing: the store may hold another run by then, which must not be
    // ended.
    const { activeRitual, endActiveRitual } = useChatStore.getState()
    if (activeRitual?.runId === snapshot.runId) endActiveRitual()
  }

  const ritual: RitualProps = {
    snapshot,
    isAdvancing,
    run,
    ownContacts,
    // If the store has moved past the drawn snapshot, the run posts nothing and this still gives
    // true.
    answer: result => succeeds(run.answer(snapshot, result), networkNotice),
    report: progress => succeeds(run.advance({ stepId: snapshot.cursor, progress })),
    onGiveUp,
    onClose: close,
    onOpenLockedReport,
  }
  const [, contentTestId, exitTestId] = room.testIds

  return (
    <>
      <div
        ref={setContent}
        role="dialog"
        aria-modal="true"
        tabIndex={-1}
        className="relative flex min-h-0 flex-1 flex-col overflow-hidden outline-none"
        {...testIdProps(contentTestId)}
      >
        <RitualStepBackContext value={stepBack}>
          <ShakePausedContext value={isLeaving}>
            <RitualScreens {...ritual} />
          </ShakePausedContext>
        </RitualStepBackContext>
      </div>
      <RitualExitButton className={room.exitClassName} onClick={handleExit} testId={exitTestId} />
      {isAdvancing && <AdvancePendingBar />}
      <RitualExitConfirm
        visible={isLeaving && !isAnswered}
        skillId={snapshot.skillId}
        onStay={() => setLeaving(false)}
        onExit={() => {
          setLeaving(false)
          onGiveUp()
        }}
      />
    </>
  )
}

/**
 * Turns a rejection into false after `onFailure` has run, so a caller that ignores the promise
 * leaves no unhandled rejection.
 */
function succeeds(sent: Promise<void>, onFailure = () => {}): Promise<boolean> {
  return sent.then(
    () => true,
    () => {
      onFailure()
      return false
    },
  )
}
