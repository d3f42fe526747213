import { testIdProps } from '@/ui/testIdProps.ts'
import { NewPersonRow, PersonRow } from '../kit/PersonRow.tsx'
import { RitualTitle } from '../kit/RitualTitledPanel.tsx'
import type { CemingCandidate } from '../payloads/ritualCandidates.ts'
import { cemingNewPersonAnswer, cemingPickAnswer } from './cemingAnswers.ts'

interface CemingPickScreenProps {
  candidates: readonly CemingCandidate[]
  onResolve: (answer: object) => void
}

/** Whose name it is. */
export const CemingPickScreen = ({ candidates, onResolve }: CemingPickScreenProps) => (
  <div
    className="flex min-h-0 flex-1 animate-mask-in flex-col pt-[calc(env(safe-area-inset-top,0px)+72px)]"
    {...testIdProps('name-pick')}
  >
    <RitualTitle>给谁解名</RitualTitle>
    <p className="mt-8 mb-20 text-center font-body text-13 text-ink-faint">选一个人，或为新的人填名字</p>
    <div
      className="mx-auto flex min-h-0 w-full max-w-480 flex-1 flex-col gap-10 overflow-y-auto overscroll-contain px-(--tv-ritual-page-x) pb-40"
      {...testIdProps('name-pick-scroll')}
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
      <NewPersonRow
        className="mt-4"
        onClick={() => onResolve(cemingNewPersonAnswer())}
        testId="name-pick-new"
      >
        ＋ 填新名字
      </NewPersonRow>
    </div>
  </div>
)

const knownOf = ({ kind, hasBirth, hasName }: CemingCandidate) =>
  [kind === 'self' ? '本人' : '亲友', !hasBirth && '待填生辰', !hasName && '待填名字']
    .filter(Boolean)
    .join(' · ')
