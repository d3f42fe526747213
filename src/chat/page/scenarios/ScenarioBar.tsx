/*
 * Shows the row of suggested questions, reports what happens to it as events, and lays dots over
 * it that tell which group is in view. The row below decides order and grouping; this component
 * learns of a swap through a callback and keeps just the index and the count it was told. Coming
 * back to the page changes `nowKey`, which makes the row read its data anew. Picking a capsule
 * hands its scenario to the controller and sends no text from here.
 */
import { useEffect, useState } from 'react'
import type { Scenario, ScenarioList } from '@/shared/chat/parseScenarioList.ts'
import { clock } from '@/shared/clock.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { usePageShowRevision } from '../layout/usePageShowRevision.ts'
import { ScenarioCapsuleRow } from './ScenarioCapsuleRow.tsx'
import { postScenarioEvent } from './scenarioEvents.ts'

const DOTS_MS = 1200

interface ScenarioBarProps {
  controller: ChatController
  list: ScenarioList
}

/** The capsules, and for a moment after a swap which of their groups this is. */
export default function ScenarioBar({ controller, list }: ScenarioBarProps) {
  const nowKey = usePageShowRevision()
  const [swapped, setSwapped] = useState<{ index: number; total: number } | null>(null)
  const [hasDots, setHasDots] = useState(false)
  // `swap` stores a new object each time, so this runs again even for the same index. A second
  // swap after 500 ms cancels the first timer, and the dots then stay 1200 ms from the second.
  useEffect(() => {
    if (!swapped) return
    setHasDots(true)
    return clock.after(DOTS_MS, () => setHasDots(false))
  }, [swapped])

  function pick(scenario: Scenario) {
    postScenarioEvent({ type: 'pick', scenarioId: scenario.scenarioId })
    controller.topics.openScenario(scenario)
  }

  function swap(index: number, total: number) {
    postScenarioEvent({ type: 'swap', groupIndex: index })
    setSwapped({ index, total })
  }

  // Once swapped, the dots stay mounted and merely lose their opacity; removing them would cut the
  // fade short. A single group gets none.
  return (
    <>
      {swapped && swapped.total > 1 && <GroupDots {...swapped} isShown={hasDots} />}
      <ScenarioCapsuleRow
        list={list}
        nowKey={nowKey}
        onPick={pick}
        onSwap={swap}
        onCapsuleShown={(scenarioId, place) =>
          postScenarioEvent({ type: 'impression', scenarioId, ...place })
        }
      />
    </>
  )
}

interface GroupDotsProps {
  index: number
  total: number
  isShown: boolean
}

/**
 * `index` counts from zero, like the dots. The layer lies over the capsules, so it must let
 * touches through.
 */
const GroupDots = ({ index, total, isShown }: GroupDotsProps) => (
  <div
    className={classNames(
      'pointer-events-none absolute inset-x-0 top-0 flex justify-center transition-opacity duration-200',
      !isShown && 'opacity-0',
    )}
    {...testIdProps('chat.scenario-dots')}
  >
    <div className="flex gap-4 rounded-full px-6 py-3">
      {Array.from({ length: total }, (_, dot) => dot).map(dot => (
        <span
          key={dot}
          className={classNames('size-4 rounded-full', dot === index ? 'bg-ink-soft' : 'bg-hair')}
        />
      ))}
    </div>
  </div>
)
