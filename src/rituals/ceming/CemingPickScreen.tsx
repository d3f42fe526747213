/*
 * Lets the user pick whose name is read, or start with a new person. Each row shows what is still
 * missing for that candidate, and a click hands a ready answer object to `onResolve`. With no
 * candidates a hint is shown, and the row for a new name remains.
 */
import { NewPersonRow, PersonRow } from '../kit/PersonRow.tsx'
import { RitualPeoplePanel } from '../kit/RitualPeoplePanel.tsx'
import type { CemingCandidate } from '../payloads/ritualCandidates.ts'
import { cemingNewPersonAnswer, cemingPickAnswer } from './cemingAnswers.ts'

interface CemingPickScreenProps {
  candidates: readonly CemingCandidate[]
  onResolve: (answer: object) => void
}

/** Whose name it is. */
export const CemingPickScreen = ({ candidates, onResolve }: CemingPickScreenProps) => (
  <RitualPeoplePanel
    title="给谁解名"
    subtitle="选一个人，或为新的人填名字"
    testId="name-pick"
    listTestId="name-pick-scroll"
  >
    {candidates.length === 0 && (
      <p className="py-24 text-center font-body text-14 text-ink-faint">还没有可选的人，为新的人填名字吧</p>
    )}
    {candidates.map(candidate => (
      <PersonRow
        key={candidate.id}
        label={candidate.label}
        isLit={candidate.kind === 'self'}
        end={<span className="font-body text-13 text-ink-faint">{knownOf(candidate)}</span>}
        onClick={() => onResolve(cemingPickAnswer(candidate))}
        testId={`name-pick-candidate-${candidate.id}`}
      />
    ))}
    <NewPersonRow className="mt-4" onClick={() => onResolve(cemingNewPersonAnswer())} testId="name-pick-new">
      ＋ 填新名字
    </NewPersonRow>
  </RitualPeoplePanel>
)

/**
 * The missing items are `false` where the data is there, and `filter(Boolean)` removes them before
 * joining. A contact with a birth but no name reads 亲友 · 待填名字; the user with both reads just 本人.
 */
const knownOf = ({ kind, hasBirth, hasName }: CemingCandidate) =>
  [kind === 'self' ? '本人' : '亲友', !hasBirth && '待填生辰', !hasName && '待填名字']
    .filter(Boolean)
    .join(' · ')
