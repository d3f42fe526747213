import { useTimedSequence } from '../../kit/useTimedSequence.ts'
import { CemingCastScreen } from './CemingCastScreen.tsx'
import type { CemingSoul } from './CemingSoul.ts'
import { CEMING_CAST_PHASES, cemingPhaseDelays } from './cemingCastPhases.ts'

/** Shows the cast once. Its end stays in sight while the room fades. */
export function CemingCast({ soul, onDone }: { soul: CemingSoul; onDone: () => void }) {
  const delays = cemingPhaseDelays(soul.chars.length)
  const index = useTimedSequence(delays, onDone)
  const phase = CEMING_CAST_PHASES[index] ?? 'hex'
  return <CemingCastScreen soul={soul} phase={phase} lastsMs={phase === 'hex' ? undefined : delays[index]} />
}
