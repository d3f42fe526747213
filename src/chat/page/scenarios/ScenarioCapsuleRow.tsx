/*
 * Arranges the scenarios into groups, shows one group in a strip that scrolls sideways, and
 * reports each capsule the first time it comes into sight. The list, the capsules used today and
 * the current time go into the grouping, which is worked out again when the list changes, when the
 * page comes back or when the user swaps. An observer on the strip's children then reports place
 * and order version through the latest callback. Time passing alone doesn't reorder anything under
 * the user's finger.
 */
import { useEffect, useMemo, useRef, useState } from 'react'
import type { Scenario, ScenarioList } from '@/shared/chat/parseScenarioList.ts'
import { clock } from '@/shared/clock.ts'
import { localDayKey } from '@/shared/dateTexts.ts'
import {
  arrangeScenarios,
  chunkScenarioGroups,
  nextScenarioGroup,
  scenarioOrderVersion,
} from './arrangeScenarios.ts'
import { type DwellOffMap, dwellOffIdsFor, readScenarioDwellOff } from './dwellOff.ts'
import { ScenarioCapsule } from './ScenarioCapsule.tsx'
import { scenarioIconName } from './scenarioIcon.ts'

interface CapsulePlace {
  groupIndex: number
  position: number
  orderVersion: string
}

interface ScenarioCapsuleRowProps {
  list: ScenarioList
  /** Another one reads time and used capsules anew. */
  nowKey: number
  onPick: (scenario: Scenario) => void
  onSwap: (groupIndex: number, groupCount: number) => void
  /** Once for each capsule that comes into sight. */
  onCapsuleShown: (scenarioId: string, place: CapsulePlace) => void
}

/** Suggested questions, a group at a time. */
export function ScenarioCapsuleRow({
  list,
  nowKey,
  onPick,
  onSwap,
  onCapsuleShown,
}: ScenarioCapsuleRowProps) {
  // May point past the end after a regrouping; read `groupIndex` instead.
  const [wantedIndex, setWantedIndex] = useState(0)
  // The number itself is never shown: a change makes `groups` compute again.
  const [swaps, setSwaps] = useState(0)
  // Whoever asks and goes on to the next group finds all the others there: what was asked moves only later.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  const dwellOff = useMemo(readScenarioDwellOff, [nowKey])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each swap looks at the time anew
  const groups = useMemo(() => groupsOf(list, dwellOff), [list, dwellOff, swaps])
  // With index 3 wanted and two groups left this gives 1. Without groups the inner minimum is -1,
  // which becomes 0, and the group below falls back to an empty one.
  const groupIndex = Math.max(0, Math.min(wantedIndex, groups.length - 1))
  const group = groups[groupIndex] ?? []
  const strip = useRef<HTMLDivElement>(null)

  // Covers the ids of all groups in order, so every group of one arrangement reports the same
  // version, and a moved scenario changes the text that is hashed.
  const orderVersion = useMemo(
    () => scenarioOrderVersion(groups.flat().map(({ scenarioId }) => scenarioId)),
    [groups],
  )
  // Outlives swaps and regroupings: a capsule seen in one group isn't reported again when it turns
  // up in another, until the row is mounted anew.
  const seenIds = useRef(new Set<string>())
  // The parent passes a new function on each drawing. Reading it from a ref keeps the observer
  // from being rebuilt every time.
  const latestShown = useRef(onCapsuleShown)
  useEffect(() => {
    latestShown.current = onCapsuleShown
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: another group has other capsules
  useEffect(() => {
    // The strip is keyed by group index, so a swap to another index replaces its element. The
    // children must be collected again, and their order here gives the reported position.
    const capsules = [...(strip.current?.children ?? [])]
    const observer = new IntersectionObserver(
      entries => {
        for (const { intersectionRatio, target } of entries) {
          const id = target.getAttribute('data-scn') ?? ''
          // An observer also reports its targets once at the start, even those scrolled out of
          // sight; their ratio of 0 must not count as seen.
          if (intersectionRatio === 0 || seenIds.current.has(id)) continue
          seenIds.current.add(id)
          latestShown.current(id, { groupIndex, position: capsules.indexOf(target), orderVersion })
        }
      },
      { threshold: 0.01 },
    )
    for (const capsule of capsules) observer.observe(capsule)
    return () => observer.disconnect()
  }, [group, groupIndex, orderVersion])

  // Goes round: with three groups 0, 1, 2 and then 0 again. The index and count reported belong to
  // the grouping before this swap's recomputation.
  function swap() {
    const next = nextScenarioGroup(groupIndex, groups.length)
    setSwaps(swaps + 1)
    setWantedIndex(next)
    onSwap(next, groups.length)
  }

  return (
    <div className="mx-auto flex h-44 max-w-720 items-center gap-8 pl-10">
      {groups.length > 1 && (
        <ScenarioCapsule
          icon="refresh"
          label="换一组"
          onClick={swap}
          attributes={{ 'data-testid': 'chat.scenario-swap' }}
        />
      )}
      <div
        // Another group begins at its beginning.
        key={groupIndex}
        ref={strip}
        className="tv-scrollbar-none flex min-w-0 flex-1 animate-mask-in gap-8 overflow-x-auto overscroll-x-contain py-5 pr-10 [scrollbar-width:none]"
      >
        {group.map(scenario => (
          <ScenarioCapsule
            key={scenario.scenarioId}
            icon={scenarioIconName(scenario)}
            onClick={() => onPick(scenario)}
            attributes={{
              id: `tv-scn-cap-${scenario.scenarioId}`,
              className: 'tv-scn-capsule',
              'data-scn': scenario.scenarioId,
              'data-testid': `chat.scenario.${scenario.scenarioId}`,
            }}
          >
            {scenario.title}
          </ScenarioCapsule>
        ))}
      </div>
    </div>
  )
}

/**
 * Pins and chunks must use the same `groupSize`: with 6, target group 1 and position 2 give index
 * 8, the third capsule of the second group. Thirteen arranged items make groups of 6, 6 and 1, and
 * the separated almanac question joins the last; after twelve it gets a group of its own.
 */
function groupsOf({ scenarios, timeslotRules, groupSize }: ScenarioList, dwellOff: DwellOffMap) {
  const now = new Date(clock.now())
  const dwellOffIds = dwellOffIdsFor(dwellOff, localDayKey(now))
  return chunkScenarioGroups(
    arrangeScenarios(scenarios, { now, dwellOffIds, timeslotRules, groupSize }),
    groupSize,
  )
}
