import type { EntryPhase } from '@/chat/engine/ritual/ritualCollected.ts'
import { RitualRail } from '../kit/RitualRail.tsx'

/** What is shown after the last die: the hexagram is put together, then judged. */
export type RevealStage = 'idle' | 'zhuang' | 'duan' | 'done'

const STEPS = ['鸣卦', '起卦', '摇卦', '安世应', '定动爻', '装卦', '断卦'] as const

/** -1 before the first step. */
export function ritualStepIndex(cursor: string, entryPhase: EntryPhase | null, reveal: RevealStage): number {
  if (entryPhase) return entryPhase === 'minggua' ? 0 : 1
  if (reveal === 'zhuang') return 5
  if (reveal === 'duan') return 6
  return ['', '', 'shake', 'report_shi', 'report_dong'].indexOf(cursor || '-')
}

export const LiuyaoProgressRail = ({ index }: { index: number }) =>
  index >= 0 && (
    <RitualRail
      steps={STEPS}
      index={index}
      className="text-[rgba(231,188,135,.92)]"
      testId="chat.liuyao.ritual-progress"
    />
  )
