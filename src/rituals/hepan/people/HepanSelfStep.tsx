import { useEffect, useState } from 'react'
import type { HepanRelation } from '@/shared/hepanRelations.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { RitualRetryPanel } from '../../kit/RitualRetryPanel.tsx'
import { RitualTitle } from '../../kit/RitualTitledPanel.tsx'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import type { HepanCandidate } from '../../payloads/ritualCandidates.ts'
import { hepanPickAnswer } from '../hepanAnswers.ts'
import { HepanPartnerForm } from './HepanPartnerForm.tsx'

interface HepanSelfStepProps {
  ritual: RitualProps
  relation: HepanRelation
  candidates: readonly HepanCandidate[]
}

/** For a user who isn't on record yet. */
const UNKNOWN_SELF = { id: '', kind: 'self', label: '我' } as const

/** One of the two is always the user: they're asked only where their birth isn't known. */
export function HepanSelfStep({ ritual, relation, candidates }: HepanSelfStepProps) {
  const self = candidates.find(({ kind }) => kind === 'self')
  if (self?.hasBirth) return <SelfPicking key={self.id} ritual={ritual} self={self} />
  return <HepanPartnerForm ritual={ritual} relation={relation} person={self ?? UNKNOWN_SELF} />
}

function SelfPicking({ ritual: { run, snapshot }, self }: { ritual: RitualProps; self: HepanCandidate }) {
  const [attempt, setAttempt] = useState(0)
  const [isLost, setLost] = useState(false)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt answers once
  useEffect(() => {
    run.answer(snapshot, hepanPickAnswer(self.id, self.label, true)).catch(() => setLost(true))
  }, [attempt])

  function handleRetry() {
    setLost(false)
    setAttempt(attempt + 1)
  }

  if (isLost) return <RitualRetryPanel onRetry={handleRetry} />
  return (
    <div
      // Seen only when the wait is long enough to be noticed.
      className="flex flex-1 animate-mask-in flex-col items-center justify-center gap-14 pb-48 [animation-delay:400ms]"
      {...testIdProps('hepan-pick-a-auto')}
    >
      <RitualTitle>合 盘</RitualTitle>
      <p className="font-body text-14 text-ink-faint">正在为你备好档案…</p>
    </div>
  )
}
