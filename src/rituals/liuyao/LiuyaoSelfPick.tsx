/*
 * Answers the subject step by itself with the candidate of kind 'self' and shows a gap meanwhile.
 * A missing candidate or an answer that is not accepted sets a problem, which swaps the gap for a
 * retry panel. A retry recovers the run and then raises `attempt`, which sets the effect off
 * again.
 */
import { useEffect, useState } from 'react'
import { networkNotice } from '@/platform/networkNotice.ts'
import { notifier } from '@/platform/notifier.ts'
import { RitualGap } from '../kit/RitualGap.tsx'
import { RitualRetryPanel } from '../kit/RitualRetryPanel.tsx'
import type { RitualProps } from '../overlay/RitualProps.ts'
import { pickedSubjectAnswer } from '../payloads/ritualAnswers.ts'
import type { RitualCandidate } from '../payloads/ritualCandidates.ts'

const PROBLEMS = {
  missing: '没找到你的档案，暂时没法起卦。\n可以重试一次，或退出后补一下生辰。',
  unsent: '网络不稳，起卦没能开始。',
}

interface LiuyaoSelfPickProps {
  ritual: RitualProps
  candidates: readonly RitualCandidate[]
}

/** A hexagram is always the user's own question: nobody asks them for whom it is. */
export function LiuyaoSelfPick({ ritual: { answer, run }, candidates }: LiuyaoSelfPickProps) {
  const [problem, setProblem] = useState<keyof typeof PROBLEMS | null>(null)
  const [attempt, setAttempt] = useState(0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each attempt
  useEffect(() => {
    const self = candidates.find(({ kind }) => kind === 'self')
    if (self) {
      void answer(pickedSubjectAnswer(self)).then(isAccepted => setProblem(isAccepted ? null : 'unsent'))
    } else {
      notifier.toast('未找到自己的档案')
      setProblem('missing')
    }
  }, [attempt])

  async function retry() {
    setProblem(null)
    try {
      await run.recover()
      // The effect reads the candidates of the render in which `attempt` changes, so recovery has
      // to finish first.
      setAttempt(attempt + 1)
    } catch {
      networkNotice()
      // This closure still holds the problem from before it was cleared, so the same text comes
      // back.
      setProblem(problem)
    }
  }

  return problem ? <RitualRetryPanel text={PROBLEMS[problem]} onRetry={() => void retry()} /> : <RitualGap />
}
