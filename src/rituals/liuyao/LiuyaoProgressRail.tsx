import type { EntryPhase } from '@/chat/engine/ritual/ritualCollected.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import './liuyaoProgressRail.css'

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

export function LiuyaoProgressRail({ index }: { index: number }) {
  if (index < 0) return null
  return (
    <div
      role="progressbar"
      aria-valuenow={index + 1}
      aria-valuemax={STEPS.length}
      aria-valuetext={STEPS[index]}
      className="tv-ritual-rail pointer-events-none absolute left-1/2 z-60 flex w-[152px] -translate-x-1/2 gap-[4px]"
      {...testIdProps('chat.liuyao.ritual-progress')}
    >
      {STEPS.map((step, place) => (
        <span
          key={step}
          className={classNames(
            'h-[2px] flex-1 rounded-[2px] transition-colors duration-550',
            place <= index ? 'bg-[rgba(231,188,135,.92)]' : 'bg-[rgba(213,205,192,.2)]',
          )}
        />
      ))}
    </div>
  )
}
