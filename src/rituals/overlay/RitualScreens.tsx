/*
 * Draws a ritual's screens once their code is there, a loading view until then, and a retry panel
 * when the load failed. Code that has arrived before is found on the first render, without a
 * loading view in between.
 */
import { useEffect, useState } from 'react'
import { startAfresh } from '@/pagestack/startAfresh.ts'
import { RitualLoading } from '../kit/RitualLoading.tsx'
import { RitualRetryPanel } from '../kit/RitualRetryPanel.tsx'
import { useRitualEnd } from '../kit/useRitualEnd.ts'
import { loadedRitualScreens, loadRitualScreens } from './loadRitualScreens.ts'
import type { RitualProps } from './RitualProps.ts'

/** The screens of a ritual, once their code has arrived. */
export function RitualScreens(ritual: RitualProps) {
  const { snapshot, onClose } = ritual
  const { skillId, status } = snapshot
  const [Screens, setScreens] = useState(() => loadedRitualScreens(skillId))
  const [attempt, setAttempt] = useState(0)
  const [isLost, setLost] = useState(false)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads again
  useEffect(() => {
    if (Screens) return
    // The component is wrapped in a function, since a setter would call a bare one as an updater.
    loadRitualScreens(skillId).then(
      screens => setScreens(() => screens),
      () => setLost(true),
    )
  }, [Screens, skillId, attempt])

  // Without its screens nothing else closes the room.
  useRitualEnd(isLost && status === 'completed', onClose)

  function handleRetry() {
    // The first retry only loads again; from the second on, `startAfresh` is called too.
    if (attempt > 0) startAfresh()
    setAttempt(attempt + 1)
    setLost(false)
  }

  if (isLost) return <RitualRetryPanel onRetry={handleRetry} />
  return Screens ? <Screens {...ritual} /> : <RitualLoading />
}
